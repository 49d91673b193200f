import type { PhoneFile } from './http'
import { reactive } from 'vue'
import { app } from './app'
import { phoneFile } from './http'
import { capture } from './permissions'

/** `stopped`: by a person, or because something else was to be heard. */
export type SoundEnd = 'ended' | 'stopped' | 'failed'

const silence = { key: '', loading: false, paused: false, position: 0, duration: 0 }
const player = new Audio()
let finish: ((how: SoundEnd) => void) | undefined

/** The phone's one player: what starts ends what was playing. Times are in seconds. */
export const sound = reactive({
  /** Whose sound plays; '' in silence. */
  ...silence,

  /** Resolves once it has ended, in whatever way. */
  play(url: string, key = url): Promise<SoundEnd> {
    finish?.('stopped')
    return new Promise((resolve) => {
      const end = finish = (how: SoundEnd) => {
        finish = undefined
        player.pause()
        Object.assign(sound, silence)
        resolve(how)
      }
      Object.assign(sound, silence, { key, loading: true })
      player.src = url
      // A sound that another one has replaced fails as well, and has ended already.
      player.play().catch(() => finish === end && end('failed'))
    })
  },

  /** With a key only the sound that it belongs to. */
  stop(key = sound.key) {
    if (key === sound.key)
      finish?.('stopped')
  },

  /** Holds the sound, or lets it go on. */
  pause(paused = true) {
    sound.paused = paused
    if (paused)
      player.pause()
    else
      player.play().catch(() => finish?.('failed'))
  },

  seek(position: number) {
    player.currentTime = sound.position = position
  },
})

player.onplaying = () => sound.loading = false
player.onended = () => finish?.('ended')
player.onerror = () => finish?.('failed')
player.ontimeupdate = () => {
  if (finish)
    Object.assign(sound, { position: player.currentTime, duration: Number.isFinite(player.duration) ? player.duration : 0 })
}
app.onHide(() => {
  sound.stop()
  // Films are heard as well. Those of a call belong to the call.
  document.querySelectorAll('video').forEach(film => film.muted || film.srcObject || film.pause())
})

export interface Recording {
  /** How loud it is right now, from 0 to 1. */
  level: () => number
  /** Nothing when no sound came. */
  stop: () => Promise<PhoneFile | undefined>
}

/** Of what phones record, iPhones before 17.4 play nothing else. */
const common = 'audio/mp4;codecs=mp4a.40.2'

/** Sound that every phone plays, from one that only some do. */
async function toWave(recorded: Blob): Promise<Blob> {
  const rate = 16_000
  const sound = await new OfflineAudioContext(1, 1, rate).decodeAudioData(await recorded.arrayBuffer())
  const samples = Int16Array.from(sound.getChannelData(0), level => Math.max(-1, Math.min(1, level)) * 0x7FFF)
  const size = samples.byteLength
  // RIFF, WAVE, "fmt ": one channel of 16 bits, and data.
  const head = new Uint32Array([0x46464952, 36 + size, 0x45564157, 0x20746D66, 16, 0x10001, rate, 2 * rate, 0x100002, 0x61746164, size])
  return new Blob([head, samples], { type: 'audio/wav' })
}

/** Listens to the microphone, for which the app has the permission; rejects when there is none. */
export async function record(): Promise<Recording> {
  sound.stop()
  const stream = await capture({ audio: true })
  const isCommon = MediaRecorder.isTypeSupported(common)
  const recorder = new MediaRecorder(stream, isCommon ? { mimeType: common } : {})
  const parts: Blob[] = []
  recorder.ondataavailable = ({ data }) => data.size && parts.push(data)

  const context = new AudioContext()
  const meter = context.createAnalyser()
  meter.fftSize = 512
  context.createMediaStreamSource(stream).connect(meter)
  const wave = new Float32Array(meter.fftSize)

  const stopped = new Promise(resolve => recorder.onstop = resolve)
  recorder.start()
  return {
    level() {
      meter.getFloatTimeDomainData(wave)
      // Speech lies far below full scale.
      return Math.min(1, Math.sqrt(wave.reduce((sum, value) => sum + value * value, 0) / wave.length) * 5)
    },
    async stop() {
      if (recorder.state !== 'inactive')
        recorder.stop()
      await stopped
      // Until then the phone shows that the microphone is on.
      stream.getTracks().forEach(track => track.stop())
      void context.close()
      const recorded = new Blob(parts, { type: recorder.mimeType })
      if (isCommon)
        return recorded.size ? phoneFile(recorded, 'voice.m4a') : undefined
      // Too short a one cannot be read.
      return toWave(recorded).then(wave => phoneFile(wave, 'voice.wav'), () => undefined)
    },
  }
}
