/*
 * Keeps one WebSocket line to the room server and one peer connection to each other person, except
 * those marked `played`. Server messages arrive in `heard`, which adds, updates and removes peers
 * and passes signals on to their connections; sound and picture then travel over those
 * connections, not over the line. Local devices go through `open`, `close` and `use`, which swap
 * tracks in all connections at once. The outside learns of changes through events and the shared
 * `pictures` map. Importing the module installs the client in `callService`.
 */
import type { RoomAnswer, RoomMessage, RoomPerson } from '@contract/rooms'
import type { CallService, CallServiceEvents } from '@/store/modules/tencentCallTool/service'
import { shallowReactive } from 'vue'
import { createEvents } from '@/phone/events'
import { capture } from '@/phone/permissions'
import { $config } from '@/settings'
import { callService } from '@/store/modules/tencentCallTool/service'

/** What each view shows, by its id. */
export const pictures = shallowReactive(new Map<string, MediaStream>())

interface Peer {
  connection?: RTCPeerConnection
  /** Messages about one connection count in the order in which they came. */
  turn: Promise<unknown>
  sound: HTMLAudioElement
  picture: MediaStream
  person: RoomPerson
  /** What had been heard from them when their volume was last told. */
  told?: { energy: number, seconds: number }
}

type Kind = 'audio' | 'video'
type Ticket = Parameters<CallService['enterRoom']>[0]

/** A line that broke comes back after this. */
const RETRY = 1000
const EARPIECE = 0.4

/**
 * The real-time service on WebRTC: everybody in a room is connected with everybody else. A provider's client can take the
 * place of this file.
 */
function createClient(): CallService & { destroy: () => void } {
  const events = createEvents<CallServiceEvents>()
  const peers = new Map<string, Peer>()
  const tracks: Record<Kind, MediaStreamTrack | undefined> = { audio: undefined, video: undefined }
  /** The last wish for each device; what an earlier one brings comes too late. */
  const wishes: Record<Kind, number> = { audio: 0, video: 0 }
  // Kept after entering, because each reconnect uses it again.
  let ticket: Ticket | undefined
  // Also tells which socket counts: handlers and timers of an earlier one compare themselves with
  // it and do nothing.
  let line: WebSocket | undefined
  // Stays true while a broken line is restored, so that a reconnect does not announce the entry
  // again.
  let entered = false
  let ownView = ''
  /** Whether the camera in use, or about to be, is the front one. */
  let facing: boolean | undefined
  let loud = true
  let volumes: ReturnType<typeof setInterval> | undefined

  const say = (message: RoomMessage) => line?.readyState === WebSocket.OPEN && line.send(JSON.stringify(message))
  /** A moment later: who leaves has not just switched everything off. */
  const sayMedia = () => queueMicrotask(() => say({ type: 'media', audio: !!tracks.audio, video: !!tracks.video }))

  async function open(kind: Kind, constraints: MediaTrackConstraints | true) {
    const wish = ++wishes[kind]
    let track: MediaStreamTrack | undefined
    try {
      track = (await capture({ [kind]: constraints })).getTracks()[0]
    }
    catch (error) {
      // A newer wish has taken over, so this failure is no longer of interest.
      if (wish !== wishes[kind])
        return
      // Otherwise the next request for the same camera would be taken for one already running.
      if (kind === 'video')
        facing = undefined
      events.emit('onError', kind === 'audio' ? -1302 : -1301, String(error))
      return
    }
    // A track that comes too late must be stopped, or the device would stay on with nobody holding
    // it.
    if (wish === wishes[kind])
      use(kind, track)
    else
      track?.stop()
  }

  function close(kind: Kind) {
    wishes[kind]++
    tracks[kind]?.stop()
    use(kind, undefined)
  }

  function closeCamera() {
    facing = undefined
    close('video')
  }

  function use(kind: Kind, track: MediaStreamTrack | undefined) {
    // Set first, since connections made later take their tracks from here. Those that exist get
    // the track by replaceTrack, which needs no new offer; null leaves the channel open but
    // silent.
    tracks[kind] = track
    for (const { connection } of peers.values())
      void senderOf(connection, kind)?.replaceTrack(track ?? null)
    if (kind === 'video' && track)
      pictures.set(ownView, new MediaStream([track]))
    else if (kind === 'video')
      pictures.delete(ownView)
    sayMedia()
  }

  // Looks at the receiver's track because that one always exists, while the sender's is null as
  // long as the device is off.
  const channel = (connection: RTCPeerConnection | undefined, kind: Kind) => connection?.getTransceivers().find(({ receiver }) => receiver.track.kind === kind)
  const senderOf = (connection: RTCPeerConnection | undefined, kind: Kind) => channel(connection, kind)?.sender

  function connect() {
    const { strRoomId, userId, userSig } = ticket!
    const own = line = new WebSocket(`${$config.callRoomUrl}?${new URLSearchParams({ room: strRoomId, user: userId, signature: userSig })}`)
    own.onmessage = ({ data }) => own === line && heard(JSON.parse(String(data)))
    own.onclose = ({ code }) => {
      if (own !== line)
        return
      // The room is closed to this person; any other end is an accident.
      if (code === 4003)
        return events.emit('onEnterRoom', -1)
      // Checked again after the wait: leaving or entering another room in the meantime has
      // replaced `line`, and then nothing reconnects.
      setTimeout(() => own === line && connect(), RETRY)
    }
  }

  function heard(message: RoomAnswer) {
    switch (message.type) {
      case 'welcome': {
        // The welcome lists everybody anew, so connections from before a break are given up and
        // built again.
        [...peers.keys()].forEach(forget)
        if (!entered)
          events.emit('onEnterRoom', 1)
        entered = true
        sayMedia()
        // Who comes later calls those who are there.
        return message.people.forEach(person => meet(person, message.iceServers, true))
      }
      case 'entered':
        return meet(message.person, message.iceServers, false)
      case 'left':
        return forget(message.user_id)
      case 'media':
        return changed(message.person)
      case 'signal': {
        const peer = peers.get(message.from)
        // Each signal waits until the one before it is done, so a candidate cannot overtake the
        // description it depends on. The catch keeps the chain usable after a failure.
        if (peer)
          peer.turn = peer.turn.then(() => follow(peer, message)).catch(error => events.emit('onWarning', 0, String(error)))
      }
    }
  }

  function meet(person: RoomPerson, iceServers: RTCIceServer[], first: boolean) {
    const { user_id } = person
    forget(user_id)
    // Starts with both off, whatever the server says, so that `changed` below sees a difference
    // and reports what is already on.
    const peer: Peer = { turn: Promise.resolve(), sound: new Audio(), picture: new MediaStream(), person: { ...person, audio: false, video: false } }
    peers.set(user_id, peer)
    if (!person.played) {
      const connection = peer.connection = new RTCPeerConnection({ iceServers })
      connection.onicecandidate = ({ candidate }) => candidate && say({ type: 'signal', to: user_id, candidate: candidate.toJSON() })
      connection.ontrack = ({ track }) => take(peer, track)
      // Only the calling side restarts. That triggers onnegotiationneeded and with it a new offer;
      // with one side offering, two offers cannot cross.
      connection.onconnectionstatechange = () => first && connection.connectionState === 'failed' && connection.restartIce()
      if (first) {
        connection.onnegotiationneeded = async () => {
          await connection.setLocalDescription()
          say({ type: 'signal', to: user_id, description: connection.localDescription!.toJSON() })
        }
        // A device that is off still gets its channel, by kind alone.
        for (const kind of ['audio', 'video'] as const)
          connection.addTransceiver(tracks[kind] ?? kind)
      }
    }
    events.emit('onRemoteUserEnterRoom', user_id)
    changed(person)
  }

  function take({ sound, picture }: Peer, track: MediaStreamTrack) {
    if (track.kind === 'video')
      return picture.addTrack(track)
    sound.srcObject = new MediaStream([track])
    sound.volume = loud ? 1 : EARPIECE
    sound.play().catch(error => events.emit('onWarning', 0, String(error)))
  }

  /** Both channels are open both ways from the start: whatever is switched on later needs no new agreement. */
  async function follow({ connection, person }: Peer, { description, candidate }: Extract<RoomAnswer, { type: 'signal' }>) {
    if (candidate)
      await connection?.addIceCandidate(candidate)
    if (!description || !connection)
      return
    await connection.setRemoteDescription(description)
    // An answer completes the exchange; only an offer has to be answered.
    if (description.type !== 'offer')
      return
    for (const kind of ['audio', 'video'] as const) {
      const open = channel(connection, kind)!
      // A channel that came with an offer only receives by default. This has to be changed before
      // the answer is made, or this side could not send.
      open.direction = 'sendrecv'
      await open.sender.replaceTrack(tracks[kind] ?? null)
    }
    await connection.setLocalDescription()
    say({ type: 'signal', to: person.user_id, description: connection.localDescription!.toJSON() })
  }

  function changed({ user_id: userId, audio, video }: RoomPerson) {
    const peer = peers.get(userId)
    if (!peer)
      return
    const before = peer.person
    // Stored before the events go out, because a listener may call startRemoteView at once, which
    // looks at `person.video`.
    peer.person = { ...before, audio, video }
    if (audio !== before.audio)
      events.emit('onUserAudioAvailable', { userId, available: audio })
    if (video !== before.video)
      events.emit('onUserVideoAvailable', { userId, available: video })
  }

  function forget(user_id: string) {
    const peer = peers.get(user_id)
    if (!peer)
      return
    peers.delete(user_id)
    peer.connection?.close()
    peer.sound.srcObject = null
    pictures.delete(user_id)
    events.emit('onRemoteUserLeaveRoom', user_id)
  }

  /** How loud somebody has been since it was last asked: a moment alone could fall between two words. */
  async function volume(peer: Peer) {
    const report = await channel(peer.connection, 'audio')?.receiver.getStats()
    const sound = [...report?.values() ?? []].find(({ type }) => type === 'inbound-rtp')
    const now = { energy: sound?.totalAudioEnergy ?? 0, seconds: sound?.totalSamplesDuration ?? 0 }
    const before = peer.told ?? now
    peer.told = now
    // Both counters grow from the start of the connection, so their differences give the mean
    // power since the last report. The first time there is no difference: 0 / 0 is NaN, which
    // fails the test below and gives 0.
    const power = (now.energy - before.energy) / (now.seconds - before.seconds)
    // Speech lies some 20 to 40 decibels below the loudest sound.
    return power > 0 ? Math.max(0, Math.round(100 + 10 * Math.log10(power) * 100 / 60)) : 0
  }

  async function tellVolumes() {
    const userVolumes = await Promise.all([...peers].map(async ([userId, peer]) => ({ userId, volume: await volume(peer) })))
    if (userVolumes.length)
      events.emit('onUserVoiceVolume', { userVolumes })
  }

  function exitRoom() {
    clearInterval(volumes)
    const leaving = line
    // Cleared before closing, so that onclose does not take this for an accident and reconnect.
    line = ticket = undefined
    leaving?.close();
    [...peers.keys()].forEach(forget)
    if (entered)
      events.emit('onExitRoom')
    entered = false
  }

  return {
    on: events.on,
    enableAudioVolumeEvaluation(interval) {
      clearInterval(volumes)
      volumes = setInterval(tellVolumes, interval)
    },
    enterRoom(given) {
      // The old line's onclose does nothing, as connect() has put a new one in its place by then.
      line?.close()
      ticket = given
      connect()
    },
    exitRoom,
    startLocalAudio: () => void open('audio', true),
    stopLocalAudio: () => close('audio'),
    startLocalPreview(front, viewId) {
      ownView = viewId
      if (facing === front)
        return
      // Set before the camera has opened, so that a second request for the same one does not open
      // it again.
      facing = front
      // Many phones open one camera at a time.
      tracks.video?.stop()
      void open('video', { facingMode: front ? 'user' : 'environment', width: { ideal: 1280 }, height: { ideal: 720 } })
    },
    stopLocalPreview: closeCamera,
    muteLocalVideo(_, muted) {
      if (tracks.video)
        tracks.video.enabled = !muted
    },
    switchCamera(front) {
      // Without a camera in use there is nothing to switch, and none is started.
      if (facing !== undefined)
        this.startLocalPreview(front, ownView)
    },
    startRemoteView(userId, _, viewId) {
      const peer = peers.get(userId)
      // Has no effect before the person's video is reported as available.
      if (peer?.person.video)
        pictures.set(viewId, peer.picture)
    },
    stopRemoteView: userId => void pictures.delete(userId),
    /** A web view cannot choose the earpiece: there the sound is low, as it should be at the ear. */
    setAudioRoute(route) {
      // Remembered as well for sound that arrives later, which `take` sets to the same volume.
      loud = route === 'TRTCAudioRouteSpeaker'
      peers.forEach(({ sound }) => sound.volume = loud ? 1 : EARPIECE)
    },
    destroy() {
      // Leaving comes first: with the line gone, switching off the devices tells the room nothing
      // more.
      exitRoom()
      close('audio')
      closeCamera()
    },
  }
}

let client: ReturnType<typeof createClient> | undefined

// Repeated calls share one client until it is destroyed; the next call then makes a fresh one.
callService.createInstance = () => client ??= createClient()
callService.destroyInstance = () => {
  client?.destroy()
  client = undefined
}
