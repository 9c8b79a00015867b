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
 * Types into each number field of a page, with wrong digits that are deleted again. Returns the fields after which the
 * page or the store isn't as if the number had been typed at once, or not at all.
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
    const untouched = await type();
    const putBack = await type('7', '', field().value);
    const atOnce = await type('12');
    const corrected = await type('7', '', '0', '0.', '0.5', '', '1', '12');
    if (putBack !== untouched || corrected !== atOnce) unsteady.push(field()['aria-label'] ?? String(index));
  }
  return unsteady;
}
