import { useContext } from 'react';
import { Platform } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';

const BAR = 44;

/** The height of the title bar including the status bar, and that of the status bar. */
export function useHeaderHeight(): { height: number; statusBarHeight: number } {
  const top = useContext(SafeAreaInsetsContext)?.top ?? 0;
  // Phones with a dynamic island report 5 points more than the height of their status bar.
  const statusBarHeight = Platform.OS === 'ios' && top > 50 ? top - 5 : top;
  return { height: statusBarHeight + BAR, statusBarHeight };
}
