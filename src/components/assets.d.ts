declare module '*.png' {
  const picture: import('react-native').ImageSourcePropType;
  export default picture;
}

declare module '*.ttf' {
  const font: number;
  export default font;
}

declare module '*.wav' {
  const sound: number;
  export default sound;
}
