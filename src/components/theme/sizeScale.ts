import { Dimensions, PixelRatio, Platform } from 'react-native';
import { appWindow } from '#/components/theme/appWindow';
import { scaleFactor, toPoints } from '#/components/theme/scaleRules';

// All of this holds for the whole run: turning the device or resizing the window changes no sizes.
const { width, height } = appWindow();
const { fontScale } = Dimensions.get('window');

/** A browser's own bars and keyboard take from the height, so there the width alone counts. */
export const scale = scaleFactor({ width, height: Platform.OS === 'web' ? Number.POSITIVE_INFINITY : height });

/** A length in design units, in points. */
export const scaleSize = (length: number): number => toPoints(length, scale);

/** A text size in design units, in points. The system's own enlargement of text is taken back out. */
export const scaleFont = (size: number): number => toPoints(size, scale / (fontScale || 1));

/** A length in design units, in pixels of the device. */
export const scaleDp = (length: number): number => toPoints(length, PixelRatio.get());
