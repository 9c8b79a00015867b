import { type ReactNode, type Ref, useEffect, useImperativeHandle, useState } from 'react';
import { Keyboard, Platform, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useFoot } from '#/components/page/foot';
import { bottom_border_color } from '#/components/theme/themeTokens';
import { KEYBOARD_WILL_SHOW } from '#/services/platform/appConstants';
import { deviceEvents } from '#/services/platform/deviceEvents';

interface FooterHandle {
  show: () => void;
  hide: () => void;
}

export interface FooterProps {
  ref?: Ref<FooterHandle>;
  /** Hides the footer while a quantity or a note is typed, so that it isn't drawn above the keyboard. */
  hidable?: boolean;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}

/** The bar at the foot of a screen. */
export function Footer({ ref, hidable = true, style, children }: FooterProps) {
  const [isShown, setShown] = useState(true);
  const { bar, free } = useFoot();
  useImperativeHandle(ref, () => ({ show: () => setShown(true), hide: () => setShown(false) }));

  useEffect(() => {
    if (!hidable) return;
    let ended: ReturnType<typeof setTimeout> | undefined;
    const forget = deviceEvents.listen(KEYBOARD_WILL_SHOW, () => {
      clearTimeout(ended);
      setShown(false);
    });
    // Typing may end with a press on a button. It would miss the button if the footer moved that first.
    const stop = whenKeyboardHides(() => {
      ended = setTimeout(() => setShown(true));
    });
    return () => {
      clearTimeout(ended);
      forget();
      stop();
      // No listener is left to show it again.
      setShown(true);
    };
  }, [hidable]);

  return isShown && <View style={[styles.bar, { paddingBottom: bar, marginBottom: -free }, style]}>{children}</View>;
}

/**
 * Calls `act` when typing has ended. Browsers report no keyboard events, and neither do terminals with real keys: there
 * typing ends when the field loses the focus.
 */
function whenKeyboardHides(act: () => void): () => void {
  if (Platform.OS !== 'web') {
    const subscription = Keyboard.addListener('keyboardDidHide', act);
    const forget = deviceEvents.listen('FIELD_LEFT', () => Keyboard.isVisible() || act());
    return () => {
      subscription.remove();
      forget();
    };
  }
  const leave = ({ target }: FocusEvent) => (target as Element).matches('input, textarea') && act();
  document.addEventListener('focusout', leave);
  return () => document.removeEventListener('focusout', leave);
}

const styles = StyleSheet.create({
  bar: {
    // Keeps the bar at the foot when there is little content above it.
    marginTop: 'auto',
    backgroundColor: '#fff',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: bottom_border_color,
  },
});
