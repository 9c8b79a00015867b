/** Reports to lists and the keyboard which field has the focus. */
// biome-ignore lint/suspicious/noReactNativeDeepImports: its type is missing.
declare module 'react-native/Libraries/Components/TextInput/TextInputState' {
  const TextInputState: { blurInput: (field: import('react-native').TextInput | null) => void };
  export default TextInputState;
}
