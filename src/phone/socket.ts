import { networkType } from './network'
import { signals } from './simulate'

export interface SocketHandlers {
  open: () => void
  message: (text: string) => void
  close: () => void
  error: () => void
}

export interface Socket {
  /** What is sent while the socket is not open is lost. */
  send: (text: string) => void
  /** Resolves once the close has been reported. */
  close: () => Promise<void>
}

const CONNECT_LIMIT = 60_000
// A dead line never answers a close; its owner must not wait for it.
const CLOSE_LIMIT = 1000

export function openSocket(url: string, handlers: SocketHandlers): Socket {
  const socket = connect(url)
  let over = false
  let failed = false
  let asked = false
  let closed: () => void
  const closing = new Promise<void>(resolve => closed = resolve)

  const connecting = setTimeout(finish, CONNECT_LIMIT, true)

  function finish(withError: boolean) {
    if (over)
      return
    over = true
    clearTimeout(connecting)
    signals.off('network', lineLost)
    socket?.close()
    closed()
    if (withError)
      handlers.error()
    handlers.close()
  }

  function lineLost() {
    if (networkType() === 'none')
      finish(true)
  }

  signals.on('network', lineLost)

  if (socket) {
    socket.onopen = () => {
      clearTimeout(connecting)
      if (!over)
        handlers.open()
    }
    socket.onmessage = ({ data }) => {
      if (!over && typeof data === 'string')
        handlers.message(data)
    }
    socket.onerror = () => failed = true
    // Closing a socket that never opened counts as an error for the browser, not for its owner.
    socket.onclose = () => finish(failed && !asked)
  }
  else {
    // The caller gets its socket first, then the bad news.
    setTimeout(finish, 0, !asked)
  }

  return {
    send(text) {
      if (socket?.readyState === WebSocket.OPEN)
        socket.send(text)
    },
    close() {
      asked = true
      socket?.close()
      setTimeout(finish, CLOSE_LIMIT, false)
      return closing
    },
  }
}

function connect(url: string) {
  if (networkType() === 'none')
    return undefined
  try {
    return new WebSocket(url)
  }
  catch {
    return undefined
  }
}
