import { type RefObject, useEffect } from 'react';
import { Platform, type ScrollView } from 'react-native';
import { pullWithMouse } from '#/components/wheel/pullWithMouse';

/** Lets a mouse pull a row sideways whose hidden part no press leads to. With `paged` it stops at whole pages. */
export function usePulled(row: RefObject<ScrollView | null>, paged = false, enabled = true): void {
  useEffect(() => {
    if (Platform.OS !== 'web' || !enabled) return;
    const node = row.current?.getScrollableNode() as HTMLElement;
    node.style.userSelect = 'none';
    return pullWithMouse(node, () => (paged ? node.clientWidth : 1), true);
  }, [row, paged, enabled]);
}
