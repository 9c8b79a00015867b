import { useEffect, useRef, useState } from 'react';
import { StyleSheet, TextInput } from 'react-native';
// biome-ignore lint/suspicious/noReactNativeDeepImports: nothing else tells lists that no keyboard is open.
import TextInputState from 'react-native/Libraries/Components/TextInput/TextInputState';
import { followPlace } from '#/services/navigation/rootNavigation';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { keyBurst } from '#/services/platform/keyBurst';

/** After this time a pressed element has the focus. */
const SETTLED = 50;

/**
 * Receives codes of a barcode reader that types like a keyboard. Android only sends keys to the focused field, so this
 * invisible one has the focus whenever no other has, without opening the keyboard.
 */
export function ReaderField() {
  const field = useRef<TextInput>(null);
  const [keys] = useState(() => ({ burst: keyBurst(), text: '' }));

  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const hold = () => {
      if (TextInput.State.currentlyFocusedInput()) return;
      field.current?.focus();
      pretendNone(field.current);
    };
    const holdSoon = () => {
      clearTimeout(timer);
      if (field.current) timer = setTimeout(hold, SETTLED);
    };
    holdSoon();
    const leave = followPlace(holdSoon);
    const stop = deviceEvents.listen('FIELD_LEFT', holdSoon);
    return () => {
      clearTimeout(timer);
      leave();
      stop();
    };
  }, []);

  const type = (text: string, at: number) => {
    // A field that was emptied while keys arrived may still hold the previous code.
    const isGrown = text.length > keys.text.length && text.startsWith(keys.text);
    keys.burst.type(isGrown ? text.slice(keys.text.length) : text, at);
    keys.text = text;
  };
  /** Ends the code. Returns whether there was one. */
  const end = (at: number): boolean => {
    const { code } = keys.burst.end(at);
    // Android ignores a change made before it has processed the last key.
    setTimeout(() => field.current?.clear());
    if (code) deviceEvents.emit('onScanSuccess', code);
    return code !== '';
  };

  return (
    <TextInput
      ref={field}
      onFocus={() => pretendNone(field.current)}
      onBlur={({ timeStamp }) => {
        // Some readers end with Tab, which moves the focus away, so this field takes it back. Without a code a foreign
        // page may have taken the focus for typing.
        if (end(timeStamp)) deviceEvents.emit('FIELD_LEFT');
      }}
      // The time of the key itself, as the app may be too busy to hear it at once.
      onChange={({ nativeEvent, timeStamp }) => type(nativeEvent.text, timeStamp)}
      onSubmitEditing={({ timeStamp }) => end(timeStamp)}
      submitBehavior="submit"
      showSoftInputOnFocus={false}
      autoCorrect={false}
      autoCapitalize="none"
      autoComplete="off"
      keyboardType="visible-password"
      caretHidden
      contextMenuHidden
      importantForAccessibility="no-hide-descendants"
      style={styles.hidden}
    />
  );
}

/** Otherwise lists would use the next touch to close the keyboard. */
const pretendNone = (field: TextInput | null): void => TextInputState.blurInput(field);

const styles = StyleSheet.create({
  // A field without a size can't have the focus.
  hidden: { position: 'absolute', width: 1, height: 1, padding: 0, opacity: 0 },
});
