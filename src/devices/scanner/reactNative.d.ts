/** Which field has the focus, as lists and the keyboard are told. */
// biome-ignore lint/suspicious/noReactNativeDeepImports: its type is missing.
declare module 'react-native/Libraries/Components/TextInput/TextInputState' {
  const TextInputState: { blurInput: (field: import('react-native').TextInput | null) => void };
  export default TextInputState;
}
