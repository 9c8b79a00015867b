import { Platform, useWindowDimensions } from 'react-native';
import { COLUMN } from '#/components/theme/appWindow';

/** The width of the app. Renders again after a change. */
export function useAppWidth(): number {
  const { width } = useWindowDimensions();
  return Platform.OS === 'web' ? Math.min(width, COLUMN) : width;
}
