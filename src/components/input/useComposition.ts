import { useRef, useState } from 'react';
import type { TextInputProps } from 'react-native';
import { useLatest } from '#/components/hooks/useLatest';
import { userAgent } from '#/services/platform/device';

type Change = Parameters<NonNullable<TextInputProps['onChange']>>[0];

/**
 * Chinese keyboards write "ping'guo" into a field until 苹果 is chosen, and some write digits in the same way. Browsers
 * report each of these steps. With `waits` the owner gets the chosen text only. A field that is corrected earlier would
 * hold it twice. `correct` changes the reported text.
 */
export function useComposition(
  { value, onChangeText }: TextInputProps,
  waits: boolean,
  correct = (text: string): string => text,
) {
  const report = (text: string) => onChangeText?.(correct(text));
  const latest = useLatest(report);
  const isComposing = useRef(false);
  const [composed, setComposed] = useState<string>();

  return {
    field: {
      value: value === undefined ? undefined : (composed ?? value),
      onChangeText: (text: string) => (isComposing.current ? setComposed(text) : report(text)),
    },
    /** Called before `onChangeText`. */
    note({ target, nativeEvent }: Change) {
      // Android's keyboards compose every word, and may end it only when the field is left.
      const composes =
        waits && 'isComposing' in nativeEvent && !!nativeEvent.isComposing && !/Android/.test(userAgent());
      if (composes && !isComposing.current) {
        const input = target as unknown as HTMLInputElement;
        const end = () => {
          isComposing.current = false;
          setComposed(undefined);
          latest.current(input.value);
        };
        input.addEventListener('compositionend', end, { once: true });
      }
      isComposing.current = composes;
    },
  };
}
