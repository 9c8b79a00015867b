import { type ReactNode, useEffect, useState } from 'react';
import { Animated, PanResponder, Pressable, StyleSheet, View, type ViewStyle } from 'react-native';
import { swallowClick } from '#/components/button/swallowClick';
import { DOUBLE_TAP, timeOf } from '#/components/hooks/useSlideGuard';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { error_color, info_color, light_color, warning_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

export interface SwipeAction {
  text: string;
  onPress: () => void;
  /** The colour; "error", as for removal, unless given. */
  type?: 'error' | 'warning' | 'info';
  /** Shown, but can't be pressed. */
  disabled?: boolean;
}

const colors = { error: error_color, warning: warning_color, info: info_color };
const ACTION_WIDTH = scaleSize(150);
/** A sideways movement of this distance moves the row, and not the list. */
const MEANT = 10;

/** Only one row is open at a time. */
let closeOpen: (() => void) | undefined;
/** Until when a touch belongs to the last action. If that has removed its row, the next one is under the finger. */
let actsUntil = Number.NEGATIVE_INFINITY;

/** The offset of the row under the finger, limited to both ends. */
function createSwipe() {
  const offset = new Animated.Value(0);
  let width = 0;
  let start = 0;
  let isOpen = false;

  const slideTo = (toValue: number) => {
    isOpen = toValue !== 0;
    if (isOpen) {
      if (closeOpen !== close) closeOpen?.();
      closeOpen = close;
    } else if (closeOpen === close) closeOpen = undefined;
    Animated.timing(offset, { toValue, duration: 160, useNativeDriver: false }).start();
  };
  const close = () => slideTo(0);

  const { panHandlers } = PanResponder.create({
    onMoveShouldSetPanResponder: (_, { dx, dy }) =>
      width > 0 && Math.abs(dx) > MEANT && Math.abs(dx) > 2 * Math.abs(dy) && (isOpen || dx < 0),
    onPanResponderGrant: () => {
      start = isOpen ? -width : 0;
    },
    onPanResponderMove: (_, { dx }) => offset.setValue(Math.min(0, Math.max(-width, start + dx))),
    onPanResponderRelease: (_, { dx }) => {
      swallowClick();
      slideTo(Math.abs(dx) > MEANT && start + dx < -width / 2 ? -width : 0);
    },
    onPanResponderTerminate: () => slideTo(start),
    // A touch on an open row closes it and does nothing else.
    onStartShouldSetPanResponderCapture: (touch) => isOpen || timeOf(touch) < actsUntil,
  });

  return {
    offset,
    panHandlers,
    open: () => slideTo(-width),
    close,
    setWidth(actionsWidth: number) {
      width = actionsWidth;
    },
  };
}

interface Props {
  actions?: SwipeAction[];
  /** Removes the row from its list. Absent for rows that stay, and where `actions` are given. */
  onRemove?: () => void;
  children: ReactNode;
}

/** A row that shows its actions when it is swiped to the left. */
export function SwipeRow({
  onRemove,
  actions = onRemove ? [{ text: $t({ defaultMessage: '删除' }), onPress: onRemove }] : [],
  children,
}: Props) {
  const [swipe] = useState(createSwipe);
  const width = actions.length * ACTION_WIDTH;
  useEffect(() => swipe.setWidth(width), [swipe, width]);
  useEffect(() => swipe.close, [swipe]);

  if (actions.length === 0) return children;
  return (
    <View style={styles.row}>
      <View style={styles.actions}>
        {actions.map(({ text, onPress, type = 'error', disabled }) => (
          <Pressable
            key={text}
            role="button"
            disabled={disabled}
            // Opens the row when the keyboard reaches an action, which would be hidden otherwise.
            onFocus={swipe.open}
            onBlur={swipe.close}
            onPress={(press) => {
              actsUntil = timeOf(press) + DOUBLE_TAP;
              swipe.close();
              onPress();
            }}
            style={[styles.action, { backgroundColor: disabled ? light_color : colors[type] }]}
          >
            <Text color="#fff" size="h3" numberOfLines={1}>
              {text}
            </Text>
          </Pressable>
        ))}
      </View>
      <Animated.View {...swipe.panHandlers} style={[content, { transform: [{ translateX: swipe.offset }] }]}>
        {children}
      </Animated.View>
    </View>
  );
}

/** Makes browsers scroll vertically only and select no text, so that the row gets the sideways gestures. */
const content = { backgroundColor: '#fff', touchAction: 'pan-y', userSelect: 'none' } as ViewStyle;

const styles = StyleSheet.create({
  row: { overflow: 'hidden' },
  // Rows rarely end on a whole pixel. Without this the red action shows under the edge.
  actions: { position: 'absolute', top: 1, right: 0, bottom: 1, flexDirection: 'row' },
  action: { width: ACTION_WIDTH, alignItems: 'center', justifyContent: 'center' },
});
