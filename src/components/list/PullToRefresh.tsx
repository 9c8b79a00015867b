import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View, type ViewStyle } from 'react-native';
import { Icon } from '#/components/text/Icon';
import { grey_color } from '#/components/theme/themeTokens';

interface Props {
  refreshing: boolean;
  onRefresh?: () => void;
  /** The colour of the indicator. */
  tintColor?: string;
  /** The scroll view. React Native passes it as a child. */
  children?: ReactNode;
}

/** How far the list is moved down while it refreshes, in points. */
const ROOM = 52;
/** A pull of this distance refreshes. */
const ENOUGH = 64;
/** Slows the movement down with the distance. */
const give = (distance: number) => (ROOM * 2 * distance) / (distance + ROOM * 2);

/** Whether everything under the finger is scrolled to its top. */
function atTop(target: EventTarget | null, edge: Node): boolean {
  for (let node = target as Element | null; node && node !== edge; node = node.parentElement) {
    if (node.scrollTop > 0) return false;
  }
  return true;
}

/** The pull gesture of phones, for lists in a browser. */
export function PullToRefresh({ refreshing, onRefresh, tintColor = grey_color, children }: Props) {
  const box = useRef<View>(null);
  const [distance, setDistance] = useState(0);
  const refresh = useEffectEvent(() => !refreshing && onRefresh?.());

  useEffect(() => {
    const node = box.current as unknown as HTMLElement;
    let from: Touch | undefined;
    let pulled = 0;

    const start = ({ touches, target }: TouchEvent) => {
      from = touches.length === 1 && atTop(target, node) ? touches[0] : undefined;
    };
    const move = (event: TouchEvent) => {
      const finger = event.touches[0];
      if (!from || !finger) return;
      const down = finger.clientY - from.clientY;
      const isPull = pulled > 0 || (down > 0 && down > Math.abs(finger.clientX - from.clientX));
      if (!isPull || !event.cancelable) {
        from = undefined;
        return;
      }
      // Keeps the browser from scrolling or reloading the page.
      event.preventDefault();
      // Cancels the press of the row under the finger.
      if (!pulled) node.dispatchEvent(new Event('scroll'));
      pulled = Math.max(down, 0.1);
      setDistance(pulled);
    };
    const end = ({ type }: TouchEvent) => {
      if (type === 'touchend' && pulled >= ENOUGH) refresh();
      from = undefined;
      pulled = 0;
      setDistance(0);
    };

    node.addEventListener('touchstart', start, { passive: true });
    node.addEventListener('touchmove', move, { passive: false });
    node.addEventListener('touchend', end);
    node.addEventListener('touchcancel', end);
    return () => {
      node.removeEventListener('touchstart', start);
      node.removeEventListener('touchmove', move);
      node.removeEventListener('touchend', end);
      node.removeEventListener('touchcancel', end);
    };
  }, []);

  const pulling = distance > 0;
  const offset = pulling ? give(distance) : refreshing ? ROOM : 0;
  return (
    <View ref={box} style={styles.box}>
      {offset > 0 && (
        <View style={styles.indicator}>
          {refreshing ? (
            <ActivityIndicator color={tintColor} />
          ) : (
            <Icon
              name="refresh"
              size={20}
              color={tintColor}
              style={{ opacity: Math.min(distance / ENOUGH, 1), transform: [{ rotate: `${distance * 3}deg` }] }}
            />
          )}
        </View>
      )}
      <View
        style={[styles.content, !pulling && styles.settling, offset > 0 && { transform: [{ translateY: offset }] }]}
      >
        {children}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flex: 1, overflow: 'hidden' },
  indicator: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    height: ROOM,
    alignItems: 'center',
    justifyContent: 'center',
  },
  content: { flex: 1 },
  settling: { transitionProperty: 'transform', transitionDuration: '200ms' } as ViewStyle,
});
