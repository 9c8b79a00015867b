import { createContext } from 'react';
import { Platform } from 'react-native';

/** The goods whose card the controls are on. */
export const ControlledGoods = createContext<string | undefined>(undefined);

/**
 * Returns the props of a group of controls. Screen readers name it to those who go from button to button, as "增加" alone
 * doesn't say of what. On phones they come by the name anyway, and would stop at the group once more.
 */
export const goodsGroup = (name: string | undefined) =>
  Platform.OS === 'web' && name ? ({ role: 'group', 'aria-label': name } as const) : undefined;
