import { useEffect, useState } from 'react';
import type { TextInputProps } from 'react-native';
import { useLatest } from '#/components/hooks/useLatest';
import { delay } from '#/services/platform/delay';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { isCodeInNumber, keyBurst } from '#/services/platform/keyBurst';
import { $t } from '#/services/text/intl';

type Watched = Pick<TextInputProps, 'value' | 'onChange' | 'onSubmitEditing' | 'onSelectionChange' | 'onBlur'>;
type Blur = Parameters<NonNullable<TextInputProps['onBlur']>>[0];

interface Span {
  start: number;
  end: number;
}

/** After a pause of this many milliseconds, a key was pressed by hand. */
const PAUSE = 100;

/** The state of a field while keys arrive. */
const newKeys = () => ({
  burst: keyBurst(),
  /** The text in the field itself, before the screen has changed it. */
  text: '',
  /** The text, and its selected part, before the first of these keys. */
  before: '',
  replaced: { start: 0, end: 0 } as Span,
  /** The text typed since. */
  typed: '',
  /** The selection now and before the last keys, as a key moves the cursor before its text is reported. */
  selection: undefined as Span | undefined,
  settled: undefined as Span | undefined,
  movedAt: Number.NEGATIVE_INFINITY,
  isGivingBack: false,
  left: undefined as Blur | undefined,
  timer: undefined as ReturnType<typeof setTimeout> | undefined,
});

/**
 * A barcode reader may type into a field that happens to have the focus. Then the field gets its old text back and the
 * code goes to `onScanSuccess`, unless no screen waits for codes and the field may hold one.
 */
export function useReaderKeys(field: TextInputProps, isQuantity: boolean): Watched {
  const latest = useLatest(field);
  const [keys] = useState(newKeys);
  /** The text to show between two keys of a reader, as the owner may refuse a letter or round a number. */
  const [held, hold] = useState<string>();
  useEffect(
    () => () => {
      clearTimeout(keys.timer);
      deviceEvents.emit('FIELD_LEFT');
    },
    [keys],
  );

  const begin = (now: number) => {
    keys.before = field.value ?? keys.text;
    const { length } = keys.before;
    const selection = now - keys.movedAt > PAUSE ? keys.selection : keys.settled;
    keys.replaced = selection ?? { start: field.selectTextOnFocus ? 0 : length, end: length };
    keys.typed = '';
  };

  /** Restores the text after the owner has got all keys, and reports the loss of focus after that. */
  const giveBack = async (code: string) => {
    const isCut = isQuantity && keys.text.length === field.maxLength;
    keys.isGivingBack = true;
    await delay(0);
    keys.text = keys.before;
    latest.current.onChangeText?.(keys.before);
    await delay(0);
    keys.isGivingBack = false;
    if (keys.left) latest.current.onBlur?.(keys.left);
    keys.left = undefined;
    if (isCut) deviceEvents.emit('onScanError', $t({ defaultMessage: '条码不完整，请重新扫码' }));
    else deviceEvents.emit('onScanSuccess', code);
  };

  /** Returns whether a reader has typed the keys, so that they aren't meant for the field. */
  const end = (at: number): boolean => {
    const { code } = keys.burst.end(at);
    clearTimeout(keys.timer);
    hold(undefined);
    const isRead = isQuantity ? isCodeInNumber(code) : code !== '';
    if (!isRead || !(isQuantity || deviceEvents.heard('onScanSuccess'))) return false;
    void giveBack(code);
    return true;
  };

  return {
    value: field.value === undefined ? undefined : (held ?? field.value),
    // The time is that of the key itself, as the app may be too busy to hear it at once.
    onChange({ nativeEvent: { text }, timeStamp: now }) {
      if (!keys.burst.isOpen(now)) begin(now);
      const { before, replaced, typed } = keys;
      keys.text = text;
      keys.typed = text.slice(replaced.start, Math.max(text.length - (before.length - replaced.end), replaced.start));
      keys.burst.type(keys.typed.slice(typed.length), now);
      hold(text);
      clearTimeout(keys.timer);
      keys.timer = setTimeout(() => hold(undefined), PAUSE);
    },
    onSelectionChange(event) {
      const now = event.timeStamp;
      if (now - keys.movedAt > PAUSE) keys.settled = keys.selection;
      keys.selection = event.nativeEvent.selection;
      keys.movedAt = now;
      field.onSelectionChange?.(event);
    },
    onSubmitEditing(event) {
      if (!keys.burst.isEnding(event.timeStamp) && !end(event.timeStamp)) field.onSubmitEditing?.(event);
    },
    onBlur(event) {
      // Some readers end with Tab, which leaves the field.
      if (keys.isGivingBack || end(event.timeStamp)) keys.left = event;
      else field.onBlur?.(event);
      deviceEvents.emit('FIELD_LEFT');
    },
  };
}
