/*
 * Draws the QR code that leads to a circle.
 */
import { renderSVG } from 'uqr'
import { circleLink } from './address'

export const drawCircleCode = (number: string) => renderSVG(circleLink(number), { border: 2, ecc: 'M' })
