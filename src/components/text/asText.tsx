import type { ReactNode } from 'react';
import { Text, type TextProps } from '#/components/text/Text';

/** Draws a text or a number in the given look. An element stays as it is. */
export const asText = (content: ReactNode, look: TextProps): ReactNode =>
  typeof content === 'string' || typeof content === 'number' ? <Text {...look}>{content}</Text> : content;
