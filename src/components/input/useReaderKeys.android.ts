import { useState } from 'react';
import type { TextInputProps } from 'react-native';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { keyBurst } from '#/services/platform/keyBurst';

type Handlers = Pick<TextInputProps, 'onChangeText' | 'onSubmitEditing' | 'onBlur'>;

/** What has come into a text. */
function added(before: string, now: string): string {
  let start = 0;
  while (start < before.length && before[start] === now[start]) start += 1;
  return now.slice(start, start + Math.max(now.length - before.length, 1));
}

/**
 * A barcode reader may type into a field that happens to have the focus. The field gets its text back and the code goes to
 * `onScanSuccess`, unless no screen waits for codes and the field may hold one.
 */
export function useReaderKeys(
  { value, onChangeText, onSubmitEditing, onBlur }: TextInputProps,
  isQuantity: boolean,
): Handlers {
  const [keys] = useState(() => ({ burst: keyBurst(), text: '', before: '' }));
  return {
    onChangeText(text) {
      const now = performance.now();
      // While a reader types, the field is ahead of the text that it is given.
      const shown = keys.burst.isOpen(now) ? keys.text : (value ?? keys.text);
      if (!keys.burst.type(added(shown, text), now)) keys.before = shown;
      keys.text = text;
      onChangeText?.(text);
    },
    onSubmitEditing(event) {
      const { code } = keys.burst.end(performance.now());
      if (!code || !(isQuantity || deviceEvents.heard('onScanSuccess'))) return onSubmitEditing?.(event);
      onChangeText?.(keys.before);
      deviceEvents.emit('onScanSuccess', code);
    },
    onBlur(event) {
      onBlur?.(event);
      deviceEvents.emit('FIELD_LEFT');
    },
  };
}
