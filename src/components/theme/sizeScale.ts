import { Dimensions, PixelRatio, Platform } from 'react-native';
import { appWindow } from '#/components/theme/appWindow';
import { scaleFactor, toPoints } from '#/components/theme/scaleRules';

/**
 * The window for which sizes are calculated. Browser bars and keyboards reduce its height, so in browsers only the
 * width counts: that of the phone held upright, even if the app is opened sideways.
 */
function designWindow() {
  const window = appWindow();
  if (Platform.OS !== 'web') return window;
  const screen = Dimensions.get('screen');
  const upright = Math.min(screen.width, screen.height) || window.width;
  return { width: Math.min(window.width, upright), height: Number.POSITIVE_INFINITY };
}

/** The scale factor. It is constant until the next start, even when the device is turned or the window resized. */
const scale = scaleFactor(designWindow());

const { fontScale } = Dimensions.get('window');

/** Converts a length from design units to points. */
export const scaleSize = (length: number): number => toPoints(length, scale);

/** Converts a text size from design units to points. The system's enlargement of texts is cancelled. */
export const scaleFont = (size: number): number => toPoints(size, scale / (fontScale || 1));

/** Converts points to the text size or line height that is drawn with them, as phones enlarge both. */
export const drawnWith = (points: number): number => points / (fontScale || 1);

/** Converts the height of a block with texts, so that it has room for texts whose sizes `scaleFont` converts. */
export const scaleBlock = (height: number): number => Math.max(scaleSize(height), scaleFont(height));

/** Converts a length from design units to pixels of the device. @public */
export const scaleDp = (length: number): number => toPoints(length, PixelRatio.get());
