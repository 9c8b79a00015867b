import { Dimensions, PixelRatio, Platform } from 'react-native';
import { appWindow } from '#/components/theme/appWindow';
import { scaleFactor, toPoints } from '#/components/theme/scaleRules';

/**
 * The window that sizes are made for. A browser's own bars and keyboard take from its height, so only the width counts
 * there: that of the phone held upright, also when the app is opened sideways.
 */
function designWindow() {
  const window = appWindow();
  if (Platform.OS !== 'web') return window;
  const screen = Dimensions.get('screen');
  const upright = Math.min(screen.width, screen.height) || window.width;
  return { width: Math.min(window.width, upright), height: Number.POSITIVE_INFINITY };
}

/** Holds for the whole run: turning the device or resizing the window changes no sizes. */
export const scale = scaleFactor(designWindow());

const { fontScale } = Dimensions.get('window');

/** A length in design units, in points. */
export const scaleSize = (length: number): number => toPoints(length, scale);

/** A text size in design units, in points. The system's own enlargement of text is taken back out. */
export const scaleFont = (size: number): number => toPoints(size, scale / (fontScale || 1));

/** A length in design units, in pixels of the device. */
export const scaleDp = (length: number): number => toPoints(length, PixelRatio.get());
