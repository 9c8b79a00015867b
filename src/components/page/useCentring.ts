import { useRef } from 'react';
import type { LayoutChangeEvent, ScrollView } from 'react-native';

/** Scrolls a horizontal row so that one of its members is in the middle. */
export function useCentring() {
  const ref = useRef<ScrollView>(null);
  const width = useRef(0);
  const middles = useRef<number[]>([]);
  const awaited = useRef<number>(undefined);

  const centre = (index: number, animated = true) => {
    const middle = middles.current[index];
    const isMeasured = width.current > 0 && middle !== undefined;
    awaited.current = isMeasured ? undefined : index;
    if (isMeasured) ref.current?.scrollTo({ x: Math.max(0, middle - width.current / 2), animated });
  };
  const measured = () => {
    if (awaited.current !== undefined) centre(awaited.current, false);
  };

  return {
    /** Props of the `ScrollView`. */
    row: {
      ref,
      horizontal: true,
      showsHorizontalScrollIndicator: false,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
        width.current = nativeEvent.layout.width;
        measured();
      },
    },
    /** The `onLayout` of the member at this place, a direct child of the row's content. */
    place:
      (index: number) =>
      ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
        middles.current[index] = layout.x + layout.width / 2;
        measured();
      },
    /** Scrolls to a member. Before the row is measured, this happens without animation once it is. */
    centre,
  };
}
