import { device } from './device'
import { permissions } from './permissions'
import { phone, simulated } from './simulate'

/** In the coordinates of Chinese maps (GCJ-02). */
export interface Position { latitude: number, longitude: number }

/** Where the phone is. Asks for the permission where the system still has to; rejects when no position can be had. */
export async function getPosition(): Promise<Position> {
  if (simulated) {
    const { enabled, latitude, longitude } = phone.location
    if (!enabled)
      throw new Error('getPosition:fail location service off')
    if (await permissions.ask('location') !== 'granted')
      throw new Error('getPosition:fail permission refused')
    return { latitude, longitude }
  }
  const [coords, { default: gcoord }] = await Promise.all([systemPosition(), import('gcoord')])
  const [longitude, latitude] = gcoord.transform([coords.longitude, coords.latitude], gcoord.WGS84, gcoord.GCJ02)
  return { latitude, longitude }
}

async function systemPosition(): Promise<Position> {
  const { Geolocation } = await import('@capacitor/geolocation')
  const allowed = await Geolocation.checkPermissions().catch(() => undefined)
  // Who lets the app know only roughly where they are is not asked for more.
  const isRough = allowed?.coarseLocation === 'granted' && allowed.location !== 'granted'
  const options = { enableHighAccuracy: !isRough, timeout: 10_000 }
  try {
    return (await Geolocation.getCurrentPosition(options)).coords
  }
  catch (error) {
    // Android's plugin relies on Google, which many phones cannot reach. The web view asks the phone itself.
    if (device.info().osName === 'android' && allowed && (error as { code?: string }).code !== 'OS-PLUG-GLOC-0003')
      return new Promise((resolve, reject) => navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject, options))
    throw error
  }
}
