import { type ReactNode, use, useLayoutEffect, useState, useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { overlayContexts } from '#/components/overlay/overlayContexts';

/** Passes the children from the screen to the host. */
function createChannel() {
  let carried: ReactNode = null;
  let hear: (() => void) | undefined;
  return {
    send(next: ReactNode) {
      carried = next;
      hear?.();
    },
    read: () => carried,
    subscribe(listener: () => void) {
      hear = listener;
      return () => {
        hear = undefined;
      };
    },
  };
}

function Slot({ channel }: { channel: ReturnType<typeof createChannel> }) {
  return <View style={styles.slot}>{useSyncExternalStore(channel.subscribe, channel.read)}</View>;
}

/** React Native has no portals, so the host renders the children together with the contexts of their screen. */
export function usePortal(children: ReactNode) {
  const [channel] = useState(createChannel);
  let carried = children;
  for (const Known of overlayContexts) carried = <Known value={use(Known)}>{carried}</Known>;
  useLayoutEffect(() => channel.send(carried));
  return { slot: <Slot channel={channel} />, here: null };
}

const styles = StyleSheet.create({ slot: { position: 'absolute', inset: 0, pointerEvents: 'box-none' } });
