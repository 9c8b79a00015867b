import { Platform, useWindowDimensions } from 'react-native';
import { COLUMN } from '#/components/theme/appWindow';

/** The width the app is drawn in, followed as the window changes. */
export function useAppWidth(): number {
  const { width } = useWindowDimensions();
  return Platform.OS === 'web' ? Math.min(width, COLUMN) : width;
}
