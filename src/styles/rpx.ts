import type { Plugin } from 'postcss'

/** `12rpx` becomes a share of the phone's width: the screen is 750rpx wide, also when it stands in a wide window. */
export function withoutRpx(value: string) {
  return value.replace(/(?<![\w.-])([+-]?(?:\d+(?:\.\d+)?|\.\d+))rpx\b/g, (_, size) => Number(size) ? `calc(${Number(size)} * var(--rpx))` : '0px')
}

export function rpx(): Plugin {
  return {
    postcssPlugin: 'rpx',
    Declaration(declaration) {
      if (declaration.value.includes('rpx'))
        declaration.value = withoutRpx(declaration.value)
    },
  }
}
