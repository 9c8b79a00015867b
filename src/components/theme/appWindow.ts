import { Dimensions, Platform, useWindowDimensions } from 'react-native';

/** How wide the app is drawn in a browser window that is wider than a phone, in points. */
export const COLUMN = 430;

const drawn = ({ width, height }: { width: number; height: number }) => ({
  width: Platform.OS === 'web' ? Math.min(width, COLUMN) : width,
  height,
});

/** The area the app is drawn in: the window, or in a wide browser window the column in its middle. */
export const appWindow = () => drawn(Dimensions.get('window'));

/** The same for components, which draw again when it changes. */
export const useAppWindow = () => drawn(useWindowDimensions());

/** Tablets are drawn larger while the bars of the system keep their height, so some insets give way there. */
export function isTablet(): boolean {
  const { width, height } = appWindow();
  return Math.min(width, height) >= 600;
}
