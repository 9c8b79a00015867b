import { useState } from 'react';
import type { LayoutChangeEvent } from 'react-native';

/** Keeps the height of a list while other rows load, as a shrinking list would move the screen under the thumb. */
export function useKeptHeight(isLoaded: boolean) {
  const [height, setHeight] = useState(0);
  return {
    onLayout: ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
      // A browser reports no height while another screen lies on top.
      if (isLoaded && layout.height) setHeight(layout.height);
    },
    style: isLoaded ? undefined : { minHeight: height },
  };
}
