/** Browsers need no root element for gestures. Phones do: see `GestureRoot.native.tsx`. */
export { View as GestureRoot } from 'react-native';
