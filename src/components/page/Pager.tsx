import { type RefObject, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Platform, ScrollView, type ScrollViewProps, type ViewStyle } from 'react-native';

interface Props extends Omit<ScrollViewProps, 'horizontal' | 'pagingEnabled'> {
  ref?: RefObject<ScrollView | null>;
  /** The width of every page. */
  width: number;
  /** The index of the page to show on mount and after a change of the width. */
  page: number;
}

/** Limits a page to the height of the pager. In browsers it would grow with its content. */
export const wholePage: ViewStyle = Platform.select({ web: { flex: 1 }, default: {} });

/** Pages side by side. Scrolling stops at whole pages. */
export function Pager({ ref, width, page, ...rest }: Props) {
  const own = useRef<ScrollView>(null);
  const pager = ref ?? own;
  // The initial offset on phones. It stays constant, because a change would scroll the pager.
  const [start] = useState({ x: page * width, y: 0 });
  const show = useEffectEvent((x: number) => pager.current?.scrollTo({ x: page * x, animated: false }));
  useLayoutEffect(() => show(width), [width]);
  return (
    <ScrollView
      contentOffset={start}
      {...rest}
      ref={pager}
      horizontal
      pagingEnabled
      showsHorizontalScrollIndicator={false}
    />
  );
}
