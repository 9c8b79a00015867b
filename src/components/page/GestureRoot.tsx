/** A browser's pages hear gestures by themselves; phones have a root for them, in the file beside this one. */
export { View as GestureRoot } from 'react-native';
