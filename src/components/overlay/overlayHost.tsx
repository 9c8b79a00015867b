import { type ReactElement, type ReactNode, useEffect, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { usePortal } from '#/components/overlay/portal';
import { Fence } from '#/components/page/Fence';
import { createFollowers } from '#/services/platform/followers';

type OnBroken = (error: unknown) => void;

interface Entry {
  key: number;
  element: ReactElement;
  onBroken?: OnBroken;
}

let entries: readonly Entry[] = [];
let lastKey = 0;
const { follow, tell } = createFollowers();

function change(next: readonly Entry[]): void {
  entries = next;
  tell();
}

/**
 * Draws an element above every screen, and returns the key for `removeOverlay`. Later elements lie on top. An element
 * that throws is removed, and `onBroken` gets the error.
 */
export function addOverlay(element: ReactElement, onBroken?: OnBroken): number {
  lastKey += 1;
  change([...entries, { key: lastKey, element, onBroken }]);
  return lastKey;
}

export const hasOverlay = (key: number): boolean => entries.some((entry) => entry.key === key);

export function removeOverlay(key: number): void {
  if (hasOverlay(key)) change(entries.filter((entry) => entry.key !== key));
}

interface Asked<Answer> {
  onAnswer: (answer: Answer) => void;
  /** Called once the question has left the screen. */
  onClosed: () => void;
}

/** Draws a question above every screen, and resolves to its answer. It rejects when the question can't be drawn. */
export const askAbove = <Answer,>(question: (asked: Asked<Answer>) => ReactElement): Promise<Answer> =>
  new Promise((resolve, reject) => {
    const key = addOverlay(question({ onAnswer: resolve, onClosed: () => removeOverlay(key) }), reject);
  });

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
  const shown = useSyncExternalStore(follow, () => entries);
  useEffect(() => () => change([]), []);
  return (
    <View ref={setHostView} style={styles.host}>
      {shown.map(({ key, element, onBroken }) => (
        <Fence
          key={key}
          screen="overlay"
          instead={() => null}
          onCaught={(error) => {
            removeOverlay(key);
            onBroken?.(error);
          }}
        >
          {element}
        </Fence>
      ))}
    </View>
  );
}

/** Draws its children in the host while it is mounted in a screen. They keep the screen's React context. */
export function Overlay({ children }: { children: ReactNode }) {
  const { slot, here } = usePortal(children);
  const [, fail] = useState();
  // biome-ignore lint/correctness/useExhaustiveDependencies: one slot stays for good; what it shows reaches it another way.
  useLayoutEffect(() => {
    // On phones the children are drawn here. An error belongs to their screen, which offers to try again.
    const key = addOverlay(slot, (error) =>
      fail(() => {
        throw error;
      }),
    );
    return () => removeOverlay(key);
  }, []);
  return here;
}

const styles = StyleSheet.create({ host: { position: 'absolute', inset: 0, pointerEvents: 'box-none' } });
