import { Dimensions, Platform } from 'react-native';

/** How wide the app is drawn in a browser window that is wider than a phone, in points. */
export const COLUMN = 430;

/** The area the app is drawn in: the window, or in a wide browser window the column in its middle. */
export function appWindow(): { width: number; height: number } {
  const { width, height } = Dimensions.get('window');
  return { width: Platform.OS === 'web' ? Math.min(width, COLUMN) : width, height };
}

/** Tablets are drawn larger while the bars of the system keep their height, so some insets give way there. */
export function isTablet(): boolean {
  const { width, height } = appWindow();
  return Math.min(width, height) >= 600;
}
