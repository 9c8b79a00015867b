import { Fragment, type ReactElement, type ReactNode, useEffect, useLayoutEffect, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePortal } from '#/components/overlay/portal';

interface Entry {
  key: number;
  element: ReactElement;
}

let entries: readonly Entry[] = [];
let lastKey = 0;
const listeners = new Set<() => void>();

function change(next: readonly Entry[]): void {
  entries = next;
  for (const listener of [...listeners]) listener();
}

const subscribe = (listener: () => void) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};

/** Draws an element above every screen, and returns the key for `removeOverlay`. Later elements lie on top. */
export function addOverlay(element: ReactElement): number {
  lastKey += 1;
  change([...entries, { key: lastKey, element }]);
  return lastKey;
}

export const hasOverlay = (key: number): boolean => entries.some((entry) => entry.key === key);

export function removeOverlay(key: number): void {
  if (hasOverlay(key)) change(entries.filter((entry) => entry.key !== key));
}

let hostView: View | null = null;
const setHostView = (view: View | null) => {
  hostView = view;
};

export interface PlaceInHost {
  x: number;
  y: number;
  width: number;
  height: number;
  host: { width: number; height: number };
}

/** Measures the position of a view relative to the host. */
export function measureInHost(view: View | null, found: (place: PlaceInHost) => void): void {
  view?.measureInWindow((x, y, width, height) =>
    hostView?.measureInWindow((left, top, ...size) =>
      found({ x: x - left, y: y - top, width, height, host: { width: size[0], height: size[1] } }),
    ),
  );
}

/** The layer above the navigator, drawn once by the root inside the app's column. */
export function OverlayHost() {
  const shown = useSyncExternalStore(subscribe, () => entries);
  useEffect(() => () => change([]), []);
  return (
    <View ref={setHostView} style={styles.host}>
      {shown.map(({ key, element }) => (
        <Fragment key={key}>{element}</Fragment>
      ))}
    </View>
  );
}

/** Draws its children in the host while it is mounted in a screen. They keep the screen's React context. */
export function Overlay({ children }: { children: ReactNode }) {
  const { slot, here } = usePortal(children);
  // biome-ignore lint/correctness/useExhaustiveDependencies: one slot stays for good; what it shows reaches it another way.
  useLayoutEffect(() => {
    const key = addOverlay(slot);
    return () => removeOverlay(key);
  }, []);
  return here;
}

const styles = StyleSheet.create({ host: { position: 'absolute', inset: 0, pointerEvents: 'box-none' } });
