import { type ReactNode, use, useEffect, useMemo, useState } from 'react';
import { Keyboard, type KeyboardEvent, Platform, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { showField } from '#/components/page/showField';

/** An iPhone reports the keyboard before it moves, so that the app can move with it. */
const [SHOWS, HIDES] =
  Platform.OS === 'ios'
    ? (['keyboardWillShow', 'keyboardWillHide'] as const)
    : (['keyboardDidShow', 'keyboardDidHide'] as const);

const nowhere = Number.POSITIVE_INFINITY;

/** Ends the whole app, with its lists, dialogs and sheets, above the keyboard. Neither system does that by itself. */
export function AboveKeyboard({ children }: { children: ReactNode }) {
  const [height, setHeight] = useState(0);
  const [keyboardTop, setKeyboardTop] = useState(nowhere);
  const covered = Math.max(height - keyboardTop, 0);

  useEffect(() => {
    const move = (event: KeyboardEvent, top: number) => {
      Keyboard.scheduleLayoutAnimation(event);
      setKeyboardTop(top);
    };
    const subscriptions = [
      // A keyboard without a height floats, or is attached by cable.
      Keyboard.addListener(SHOWS, (event) => {
        const { screenY, height: own } = event.endCoordinates;
        move(event, own > 0 ? screenY : nowhere);
      }),
      Keyboard.addListener(HIDES, (event) => move(event, nowhere)),
      Keyboard.addListener('keyboardDidShow', showField),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, []);

  // The keyboard also covers the system's bar.
  const insets = use(SafeAreaInsetsContext);
  const isOpen = covered > 0;
  const left = useMemo(() => (isOpen && insets ? { ...insets, bottom: 0 } : insets), [isOpen, insets]);
  return (
    <View
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={[styles.whole, { paddingBottom: covered }]}
    >
      <View style={styles.whole}>
        <SafeAreaInsetsContext value={left}>{children}</SafeAreaInsetsContext>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ whole: { flex: 1 } });
