import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View, type ViewProps } from 'react-native';
import { onBackKey } from '#/components/overlay/backKey';
import { coverScreen, focusedElement } from '#/components/overlay/covering';
import { createFollowers } from '#/services/platform/followers';

interface Props extends ViewProps {
  /** False while it fades out. The screen below can then be used again. */
  open: boolean;
  /** Returns whether it handled the back key. */
  onBack: () => boolean;
  /** Whether it covers the whole screen, and not only its parent element. */
  whole?: boolean;
}

let covers = 0;
let holds = 0;
const { follow, tell } = createFollowers();

function count(change: 1 | -1): void {
  covers += change;
  tell();
}

/** Returns whether a dialog, a sheet or a running save blocks the screens. Scans are refused meanwhile. */
export const isCovered = (): boolean => covers + holds > 0;

/** Refuses scans until the returned function is called. */
export function refuseScans(): () => void {
  holds += 1;
  return () => {
    holds -= 1;
    tell();
  };
}

/** Resolves as soon as nothing blocks the screens. */
export async function uncovered(): Promise<void> {
  while (isCovered()) {
    await new Promise<void>((resolve) => {
      const stop = follow(() => {
        stop();
        resolve();
      });
    });
  }
}
/** Returns whether a dialog or a sheet is open. */
export const useHasLayer = (): boolean => useSyncExternalStore(follow, () => covers > 0);

/** The base of dialogs and sheets. It handles the focus and the back key while it is open. */
export function Layer({ open, onBack, whole = true, style, ...rest }: Props) {
  const ref = useRef<View>(null);
  const [opener] = useState(focusedElement);
  const back = useEffectEvent(onBack);

  // Runs after the commit, because React restores the focus during it.
  useEffect(() => (open ? coverScreen(ref.current, opener, whole) : undefined), [open, whole, opener]);
  useEffect(() => {
    if (!open || !whole) return;
    count(1);
    return () => count(-1);
  }, [open, whole]);
  useEffect(() => (open ? onBackKey(() => back()) : undefined), [open]);

  return <View ref={ref} tabIndex={-1} aria-modal={whole || undefined} style={[styles.layer, style]} {...rest} />;
}

const styles = StyleSheet.create({
  // Browsers draw a focus ring even with a width of 0, so it is also transparent.
  layer: { position: 'absolute', inset: 0, zIndex: 10, outlineWidth: 0, outlineColor: 'transparent' },
});
