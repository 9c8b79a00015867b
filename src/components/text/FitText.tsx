import { useLayoutEffect, useRef } from 'react';
import { type Text as BaseText, useWindowDimensions } from 'react-native';
import { Text, type TextProps } from '#/components/text/Text';

const LEAST = 0.5;

/** Sets the text size of the inner element relative to the outer one, which keeps its size and so its line height. */
function shrink(inner: HTMLElement | null): void {
  const outer = inner?.parentElement;
  if (!outer) return;
  inner.style.fontSize = '';
  // Uses exact widths, as a rounded pixel more would cut off the last digits.
  const scale = outer.getBoundingClientRect().width / inner.getBoundingClientRect().width;
  if (scale < 1) inner.style.fontSize = `${Math.max(LEAST, Math.floor(scale * 100) / 100)}em`;
}

/** One line of text that becomes smaller where it doesn't fit, down to half its size. */
export function FitText({ children, ...rest }: TextProps) {
  const inner = useRef<BaseText>(null);
  const { width } = useWindowDimensions();
  const fitAgain = () => shrink(inner.current as unknown as HTMLElement | null);
  useLayoutEffect(fitAgain, [children, width]);
  return (
    <Text numberOfLines={1} {...rest} onLayout={fitAgain}>
      <Text ref={inner}>{children}</Text>
    </Text>
  );
}
