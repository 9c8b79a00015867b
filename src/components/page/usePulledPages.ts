import { type RefObject, useEffect } from 'react';
import { Platform, type ScrollView } from 'react-native';
import { pullWithMouse } from '#/components/wheel/pullWithMouse';

/** Lets a mouse pull pages aside that no tab leads to. */
export function usePulledPages(pages: RefObject<ScrollView | null>): void {
  useEffect(() => {
    if (Platform.OS !== 'web') return;
    const node = pages.current?.getScrollableNode() as HTMLElement;
    node.style.userSelect = 'none';
    return pullWithMouse(node, () => node.clientWidth, true);
  }, [pages]);
}
