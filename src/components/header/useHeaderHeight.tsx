import { useContext } from 'react';
import { Platform } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

const BAR = 44;

/** The height of the title bar, and of the status bar it reaches under. */
export function useHeaderHeight(): { height: number; statusBarHeight: number } {
  const top = useContext(SafeAreaInsetsContext)?.top ?? 0;
  // Phones with an island report more than what their status bar takes.
  const statusBarHeight = Platform.OS === 'ios' && top > 50 ? top - 5 : top;
  return { height: statusBarHeight + BAR, statusBarHeight };
}
