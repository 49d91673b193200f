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
  const [{ Geolocation }, { default: gcoord }] = await Promise.all([import('@capacitor/geolocation'), import('gcoord')])
  const { coords } = await Geolocation.getCurrentPosition({ enableHighAccuracy: true, timeout: 15_000 })
  const [longitude, latitude] = gcoord.transform([coords.longitude, coords.latitude], gcoord.WGS84, gcoord.GCJ02)
  return { latitude, longitude }
}
