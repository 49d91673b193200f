import { md5 } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'
import { token } from '@/common/storage'
import { $config } from '@/settings'
import { caller } from './caller'

/** Proves with a digest of the current second that this app made the request. */
function signature(version: string, osName: string): string {
  const time = Math.floor(Date.now() / 1000)
  const digest = bytesToHex(md5(utf8ToBytes(`${$config.signSaltHead}${time}${$config.signSaltTail}`)))
  return [digest, time, $config.signAppKey, version, osName].join('+')
}

/** The headers of every request to the back end; `extra` is laid over them. */
export function defaultHeader(extra: Record<string, string> = {}): Record<string, string> {
  const { osName, deviceId, oaid, version } = caller
  return {
    'sign': signature(version, osName),
    'auth': token.get() || '',
    'channel': osName === 'ios' ? 'ios' : $config.installChannel,
    'device-id': deviceId,
    oaid,
    ...extra,
  }
}
