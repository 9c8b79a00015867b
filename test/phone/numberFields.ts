import type { Store } from '@reduxjs/toolkit';
import { TextInput } from 'react-native';
import { act, type ReactTestRenderer, type ReactTestRendererNode } from 'react-test-renderer';
import { NumberInput } from '#/components/input/NumberInput';

/** Returns all that a page shows, with the values of its fields. */
function figures(node: ReactTestRendererNode | ReactTestRendererNode[] | null): unknown[] {
  if (node === null || typeof node === 'string') return [node];
  if (Array.isArray(node)) return node.flatMap(figures);
  return [node.props.value, ...figures(node.children)];
}

/**
 * Types a number into each number field of a page, at once and digit by digit with a wrong digit before it. Returns the
 * fields after which the page or the store isn't the same.
 */
export async function unsteadyFields({ root, toJSON }: ReactTestRenderer, { getState }: Store): Promise<string[]> {
  const fields = () => root.findAllByType(NumberInput).filter(({ props }) => props.editable !== false);
  const unsteady: string[] = [];
  const now = Date.now();
  for (let index = 0; index < fields().length; index++) {
    const field = () => fields()[index]!.findByType(TextInput).props;
    const type = async (...texts: string[]) => {
      await act(async () => field().onFocus?.({ nativeEvent: {} }));
      for (const text of texts) await act(async () => field().onChangeText(text));
      await act(async () => field().onBlur?.({ nativeEvent: {} }));
      await act(() => jest.advanceTimersByTimeAsync(3000));
      jest.setSystemTime(now);
      return JSON.stringify([figures(toJSON()), getState()], (key, value) => (key === '_persistedAt' ? 0 : value));
    };
    const atOnce = await type('12');
    if ((await type('7', '', '1', '12')) !== atOnce) unsteady.push(field()['aria-label'] ?? String(index));
  }
  return unsteady;
}
