import { useEffect, useEffectEvent, useRef } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** Long enough for new rows to be measured. */
const SETTLED = 300;

/**
 * The platform's list finds out that its end is near while it is scrolled. One that doesn't fill its window can't be
 * scrolled, so it is looked at again whenever records have come. The result goes to the list.
 */
export function useFilling(records: unknown, askForMore: () => void) {
  const heights = useRef({ window: 0, content: 0 });
  const ask = useEffectEvent(askForMore);
  useEffect(() => {
    const timer = setTimeout(() => {
      const { window, content } = heights.current;
      if (content > 0 && content <= window) ask();
    }, SETTLED);
    return () => clearTimeout(timer);
  }, [records]);

  return {
    onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
      heights.current.window = nativeEvent.layout.height;
    },
    onContentSizeChange: (_: number, height: number) => {
      heights.current.content = height;
    },
  };
}
