import { type ReactElement, type ReactNode, type SyntheticEvent, useState } from 'react';
import { createPortal } from 'react-dom';
import { StyleSheet, View } from 'react-native';

interface Portal {
  /** To be drawn in the host. */
  slot: ReactElement;
  /** To be drawn in place. */
  here: ReactNode;
}

const stop = (event: SyntheticEvent) => event.stopPropagation();

/** Returns the elements that draw the children in the host. For phones see the file beside this one. */
export function usePortal(children: ReactNode): Portal {
  const [view, setView] = useState<View | null>(null);
  return {
    slot: <View ref={setView} style={styles.slot} />,
    here:
      view &&
      createPortal(
        // biome-ignore lint/a11y/noStaticElementInteractions: React hands presses on to the row that opened the overlay.
        <div role="presentation" style={{ display: 'contents' }} onClick={stop} onKeyDown={stop}>
          {children}
        </div>,
        view as unknown as Element,
      ),
  };
}

const styles = StyleSheet.create({ slot: { position: 'absolute', inset: 0, pointerEvents: 'box-none' } });
