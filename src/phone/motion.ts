const less = matchMedia('(prefers-reduced-motion: reduce)')

/** Every movement by script goes through here: whoever asks their phone for less movement gets none, and this answers nothing. */
export function move(element: Element, frames: Keyframe[], options: KeyframeAnimationOptions = {}): Animation | undefined {
  return less.matches ? undefined : element.animate(frames, { duration: 200, easing: 'cubic-bezier(.2, .7, .2, 1)', ...options })
}
