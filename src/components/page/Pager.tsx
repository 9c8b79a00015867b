import { type RefObject, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Platform, ScrollView, type ScrollViewProps, type ViewStyle } from 'react-native';

interface Props extends Omit<ScrollViewProps, 'horizontal' | 'pagingEnabled'> {
  ref?: RefObject<ScrollView | null>;
  /** The width of every page. */
  width: number;
  /** The page that is shown, at first and when the width changes. */
  page: number;
}

/** Gives a page the pager's height. Browsers put a column around each, in which it would grow with its content. */
export const wholePage: ViewStyle = Platform.select({ web: { flex: 1 }, default: {} });

/** Pages side by side, which stop only at whole ones. */
export function Pager({ ref, width, page, ...rest }: Props) {
  const own = useRef<ScrollView>(null);
  const pager = ref ?? own;
  // Phones begin there; a later change would make them jump.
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
