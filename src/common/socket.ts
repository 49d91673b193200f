import type { Socket as Connection } from '@/phone/socket'
import { $http } from '@/common/api/api'
import { log } from '@/common/log'
import { parseRecord } from '@/common/tool'
import { networkType } from '@/phone/network'
import { openSocket } from '@/phone/socket'
import { dialog, loading, ui } from '@/phone/ui'

const RETRY_PAUSE = 3000

// There is one series of retries for the whole app, whichever client runs it.
let retry: ReturnType<typeof setTimeout> | undefined
/** Takes away the mark of this series. */
let hideMark = () => {}

const question = '网络连接失败，是否尝试重连？'
const asked = () => ui.dialogs.find(({ content }) => content === question)

/** What the connection's owner does with it. */
export interface SocketOwner {
  receive: (text: string) => void
  /** Loads what may have been pushed while there was no line. */
  refresh: () => Promise<unknown>
  /** In the background nobody waits for a line. */
  isAway: () => boolean
}

/** The one connection over which the server pushes. Upward it carries a heartbeat only. */
export class Socket {
  socket?: Connection
  /** The server's name for the connection; requests that concern it carry it. */
  client_id = ''
  /** Off from a stop until there is something to connect to. */
  isOpenReconnect = true
  currentReconnectTimes = 1
  readonly reconnectTimes = 10
  heartbeatTimer?: ReturnType<typeof setInterval>
  /** In milliseconds. */
  readonly heartbeatSecond = 30_000
  readonly url: string
  private readonly owner: SocketOwner
  /** Grows with every connect and stop: only the latest one holds. */
  private turn = 0
  /** The name under which the server knows whose connection this is; before that it pushes nothing. */
  private bound = ''
  private greeted = false
  private upToDate = false

  constructor({ url, owner, init = false }: { url: string, owner: SocketOwner, init?: boolean }) {
    this.url = url
    this.owner = owner
    if (init)
      void this.connectSocket()
  }

  async connectSocket(): Promise<void> {
    const closed = this.socket && this.stop()
    const turn = ++this.turn
    if (closed)
      await closed
    if (turn !== this.turn)
      return
    // A phone without a network says itself when there is one again.
    this.isOpenReconnect ||= networkType() !== 'none'
    this.open()
  }

  /** Resolves once the connection is closed. */
  async stop(): Promise<void> {
    this.turn++
    this.isOpenReconnect = false
    this.endSeries()
    clearInterval(this.heartbeatTimer)
    const { socket } = this
    await socket?.close()
    if (this.socket === socket)
      this.socket = undefined
  }

  sendMessage(text: string) {
    this.socket?.send(text)
  }

  private open() {
    // What a replaced connection still reports is no news about this one.
    const ifCurrent = <A extends unknown[]>(handle: (...args: A) => void) => (...args: A) => {
      if (this.socket === socket)
        handle(...args)
    }
    const socket: Connection = openSocket(this.url, {
      open: ifCurrent(() => this.onOpen()),
      message: ifCurrent((text: string) => this.onMessage(text)),
      close: ifCurrent(() => this.onClose()),
      error: ifCurrent(() => this.onError()),
    })
    this.socket = socket
  }

  private onOpen() {
    this.endSeries()
    // The network has answered for the user.
    asked()?.answer(false)
    clearInterval(this.heartbeatTimer)
    this.heartbeatTimer = setInterval(() => this.beat(), this.heartbeatSecond)
    // The lists are worth loading once the greeting has come: from then on every change arrives.
    this.greeted = this.upToDate = false
  }

  private beat() {
    this.sendMessage('ping')
    if (!this.upToDate)
      void this.catchUp()
  }

  /** What was pushed before the server knew the connection is in the lists. After a failure the next heartbeat tries again. */
  private async catchUp() {
    const { client_id } = this
    this.upToDate = false
    try {
      if (client_id !== this.bound) {
        await $http.post('/live-chat/bin-user', { client_id })
        this.bound = client_id
      }
      await this.owner.refresh()
      this.upToDate = client_id === this.client_id
    }
    catch (reason) {
      log.warn('连接未能就绪', reason)
    }
  }

  private onMessage(text: string) {
    // Frames are many and long: only one that may be the greeting is read here.
    const greeting = text.includes('"init"') ? parseRecord(text) : undefined
    if (greeting?.type !== 'init')
      return this.owner.receive(text)
    const client_id = String(greeting.client_id ?? '')
    if (!client_id || (this.greeted && client_id === this.client_id))
      return
    this.greeted = true
    this.client_id = client_id
    void this.catchUp()
  }

  private onClose() {
    this.drop()
    this.startReconnect()
  }

  private onError() {
    this.drop()
    if (this.owner.isAway())
      this.endSeries()
    else
      this.startReconnect()
  }

  private drop() {
    this.socket = undefined
    clearInterval(this.heartbeatTimer)
  }

  /** The first try stays silent; from the second on the user sees which one is coming. */
  private startReconnect() {
    if (!this.isOpenReconnect)
      return
    // The mask of an action stays: no tap counts until it has ended.
    if (this.currentReconnectTimes > 1 && !ui.loading?.mask)
      hideMark = loading.show(`网络异常，尝试重连, 第${this.currentReconnectTimes}次`)
    clearTimeout(retry)
    retry = setTimeout(() => this.reconnect(), RETRY_PAUSE)
  }

  private reconnect() {
    if (this.currentReconnectTimes >= this.reconnectTimes)
      return void this.askToReconnect()
    this.currentReconnectTimes++
    void this.connectSocket()
  }

  private async askToReconnect() {
    this.endSeries()
    if (asked())
      return
    const { turn } = this
    const again = await dialog({ title: '提示', content: question, confirmText: '开始重连' })
    // Meanwhile a new connection may be on its way, or the user may have signed out.
    if (!again || turn !== this.turn)
      return
    this.startReconnect()
  }

  private endSeries() {
    clearTimeout(retry)
    this.currentReconnectTimes = 1
    hideMark()
  }
}
