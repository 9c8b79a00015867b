import { Dimensions, Platform, useWindowDimensions } from 'react-native';

/** The largest width of the app in a browser, in points. */
export const COLUMN = 430;

const drawn = ({ width, height }: { width: number; height: number }) => ({
  width: Platform.OS === 'web' ? Math.min(width, COLUMN) : width,
  height,
});

/** Returns the size of the app: that of the window, or of the column in the middle of a wide browser window. */
export const appWindow = () => drawn(Dimensions.get('window'));

/** Returns the size of the app to a component, which renders again after a change. */
export const useAppWindow = () => drawn(useWindowDimensions());

/** Returns whether the app runs on a tablet. Some insets are left out there to fit the bars. */
export function isTablet(): boolean {
  const { width, height } = appWindow();
  return Math.min(width, height) >= 600;
}
