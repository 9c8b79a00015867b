import { useEffect, useRef } from 'react';
import { Platform, type Text } from 'react-native';
import type { ScreenProps } from '#/services/navigation/screenDefinition';

/** Whether the focused element has gone, or is on a screen below. */
const isLost = (): boolean => {
  const { activeElement } = document;
  return !activeElement || activeElement === document.body || activeElement.checkVisibility?.() === false;
};

/**
 * For the text that says where the user is. It takes the focus when its screen opens, unless a field has it: screen
 * readers read it out, and Tab goes on from there. Phones do this themselves.
 */
export function useFirstFocus() {
  const ref = useRef<Text>(null);
  useEffect(() => {
    const element = ref.current as unknown as HTMLElement | null;
    if (Platform.OS !== 'web' || !element || !isLost()) return;
    element.tabIndex = -1;
    element.style.outline = 'none';
    element.focus({ preventScroll: true });
  }, []);
  return ref;
}

/** Returns the focus to the button that led away from the screen. A field stays without it, as it opens the keyboard. */
export function useFocusOnReturn(navigation: ScreenProps['navigation']): void {
  useEffect(() => {
    if (Platform.OS !== 'web') return;
    let last: HTMLElement | undefined;
    const note = ({ target }: FocusEvent) => {
      if (navigation.isFocused()) last = target as HTMLElement;
    };
    document.addEventListener('focusin', note);
    const stop = navigation.addListener('focus', () => {
      if (last && !last.matches('input, textarea') && isLost()) last.focus({ preventScroll: true });
    });
    return () => {
      document.removeEventListener('focusin', note);
      stop();
    };
  }, [navigation]);
}
