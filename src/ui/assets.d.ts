// Metro turns these imports into asset numbers.
declare module '*.png' {
  const asset: number
  export = asset
}
declare module '*.ttf' {
  const asset: number
  export = asset
}
