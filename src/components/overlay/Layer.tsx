import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { onBackKey } from '#/components/overlay/backKey';
import { coverScreen, focusedElement } from '#/components/overlay/covering';

interface Props extends ViewProps {
  /** False while it fades away: then the screen below is free again. */
  open: boolean;
  /** Answers whether it took the back key. */
  onBack: () => boolean;
  /** Whether it lies over the whole screen and so takes the focus. */
  whole?: boolean;
}

let covers = 0;
/** Whether a dialog, a sheet or the like waits for its answer above the screens. */
export const isCovered = (): boolean => covers > 0;

/** What covers a screen: it has the focus and the back key while it is open. */
export function Layer({ open, onBack, whole = true, style, ...rest }: Props) {
  const ref = useRef<View>(null);
  const [opener] = useState(focusedElement);
  const back = useEffectEvent(onBack);

  // Not while React changes the page: it would put the focus back where it was.
  useEffect(() => (open && whole ? coverScreen(ref.current, opener) : undefined), [open, whole, opener]);
  useEffect(() => {
    if (!open || !whole) return;
    covers += 1;
    return () => {
      covers -= 1;
    };
  }, [open, whole]);
  useEffect(() => (open ? onBackKey(() => back()) : undefined), [open]);

  return <View ref={ref} tabIndex={-1} aria-modal={whole || undefined} style={[styles.layer, style]} {...rest} />;
}

const styles = StyleSheet.create({
  // Browsers draw their own ring however thin it is.
  layer: { position: 'absolute', inset: 0, zIndex: 10, outlineWidth: 0, outlineColor: 'transparent' },
});
