/*
 * Turns a position into an address through the map service, and measures the distance between two
 * positions by calculation alone. The two functions take their coordinates in opposite order:
 * longitude first for the address, latitude first for the distance.
 */
import { isText, regeocode } from '@/common/mapService'

export interface Place {
  longitude: number | string
  latitude: number | string
  country?: string
  province?: string
  city?: string
  district?: string
  township?: string
  address?: string
}

/** The address at a position. The coordinates alone when the map service knows none; rejects when it can't be reached. */
export async function parserAddress(longitude: number | string, latitude: number | string): Promise<Place> {
  const found = await regeocode(longitude, latitude)
  if (!found)
    return { longitude, latitude }
  // An answer may lack its components; the formatted address can still be used then.
  const { country, province, city, district, township } = found.addressComponent ?? {}
  const parts = { country, province, city, district, township, address: found.formatted_address }
  // Parts that are not text are left out altogether, so a caller finds no key for them instead of
  // a value of another type.
  return { longitude, latitude, ...Object.fromEntries(Object.entries(parts).filter(([, part]) => isText(part))) }
}

/** Metres between two positions, as whole-number text. */
export function getFlatternDistance(lat1: number | string, lng1: number | string, lat2: number | string, lng2: number | string): string {
  const radians = (degrees: number | string) => Number(degrees) * Math.PI / 180
  const [fromLat, fromLng, toLat, toLng] = [radians(lat1), radians(lng1), radians(lat2), radians(lng2)]
  // The haversine formula: it treats the earth as a sphere and stays exact for places close
  // together.
  const haversine = Math.sin((toLat - fromLat) / 2) ** 2
    + Math.cos(fromLat) * Math.cos(toLat) * Math.sin((toLng - fromLng) / 2) ** 2
  // Rounding can lift the root just above 1 for opposite points of the globe, where asin would
  // give NaN.
  const metres = 2 * 6_378_137 * Math.asin(Math.min(1, Math.sqrt(haversine)))
  return String(Math.round(Number(metres.toFixed(4))))
}
