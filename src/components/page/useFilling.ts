import { useEffect, useEffectEvent, useRef } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** The time until new rows are measured, in milliseconds. */
const SETTLED = 300;

/**
 * React Native's list only reports its end while it is scrolled. A list that doesn't fill its window can't be scrolled,
 * so this hook asks for the next page after each one. Returns props for the list.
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
