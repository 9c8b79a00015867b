import type { ImageStyle } from 'react-native';
import { appWindow } from '#/components/theme/appWindow';

const { width, height } = appWindow();
const side = Math.min(width, height);

/** The range of the line in points, and the duration of one pass in milliseconds. */
export const SPAN = { from: -0.1 * side, to: 0.6 * side };
export const PERIOD = 3000;

export const scanLine: ImageStyle = {
  position: 'absolute',
  top: 0.5 * side,
  alignSelf: 'center',
  width: side,
  height: 0.25 * side,
  opacity: 0.9,
};
