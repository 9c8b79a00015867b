import type { ReactNode } from 'react';
import { Text, type TextProps } from '#/components/text/Text';

/** Wraps a text or a number in `Text` with the given props. Returns elements unchanged. */
export const asText = (content: ReactNode, look: TextProps): ReactNode =>
  typeof content === 'string' || typeof content === 'number' ? <Text {...look}>{content}</Text> : content;
