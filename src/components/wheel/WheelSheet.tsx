import { useContext, useRef, useState } from 'react';
import { Animated, Pressable, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { ModalView } from '#/components/overlay/ModalView';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { background_color, bottom_border_color, whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { ROW, ROWS } from '#/components/wheel/Wheel';
import { Wheels } from '#/components/wheel/Wheels';
import { chosenOptions, settleWheels, type WheelSet } from '#/components/wheel/wheelSet';
import { $t } from '#/services/text/intl';

export interface WheelSheetProps<T> {
  set: WheelSet<T>;
  value: readonly T[];
  /** The name of the choice for screen readers. */
  title?: string;
  dismissText?: string;
  /** Called when the left action is pressed, which some callers name "清空". */
  onDismiss?: () => void;
  /** Called once, with the chosen values or with undefined. */
  onChoose: (value: T[] | undefined) => void;
  onClosed: () => void;
}

const BAR = scaleSize(96);

/** Wheels in a sheet that rises from the foot of the screen. */
export function WheelSheet<T>({
  set,
  value: first,
  title,
  dismissText = $t({ defaultMessage: '取消' }),
  onDismiss,
  onChoose,
  onClosed,
}: WheelSheetProps<T>) {
  const bottom = useContext(SafeAreaInsetsContext)?.bottom ?? 0;
  const [open, setOpen] = useState(true);
  const [value, setValue] = useState(first);
  // A wheel may still be moving when "确定" is pressed. The latest reported row is chosen.
  const shown = useRef(first);

  const close = (chosen?: T[]) => {
    if (!open) return;
    setOpen(false);
    onChoose(chosen);
  };
  const confirm = () => close(chosenOptions(settleWheels(set, shown.current)));
  const dismiss = () => {
    close();
    onDismiss?.();
  };

  const height = BAR + ROW * ROWS + whitespace + bottom;
  return (
    <ModalView
      visible={open}
      role="dialog"
      aria-label={title}
      style={styles.layer}
      onClose={() => close()}
      onAnimationEnd={(opened) => {
        if (!opened) onClosed();
      }}
    >
      {(progress) => (
        <Animated.View
          style={[
            styles.sheet,
            { height, paddingBottom: whitespace + bottom },
            { transform: [{ translateY: progress.interpolate({ inputRange: [0, 100], outputRange: [height, 0] }) }] },
          ]}
        >
          <View style={styles.bar}>
            <Action text={dismissText} onPress={dismiss} />
            <Action text={$t({ defaultMessage: '确定' })} onPress={confirm} />
          </View>
          <Wheels
            set={set}
            value={value}
            title={title}
            autoFocus
            onEnter={confirm}
            onChange={(turned) => {
              shown.current = turned;
              setValue(turned);
            }}
          />
        </Animated.View>
      )}
    </ModalView>
  );
}

const Action = ({ text, onPress }: { text: string; onPress: () => void }) => (
  <Pressable role="button" onPress={onPress} style={({ pressed }) => [styles.action, pressed && styles.pressed]}>
    <Text size="h1" color="primary">
      {text}
    </Text>
  </Pressable>
);

const styles = StyleSheet.create({
  layer: { justifyContent: 'flex-end' },
  sheet: {
    width: '100%',
    backgroundColor: '#fff',
    borderTopLeftRadius: scaleSize(20),
    borderTopRightRadius: scaleSize(20),
    overflow: 'hidden',
  },
  bar: {
    height: BAR,
    flexDirection: 'row',
    justifyContent: 'space-between',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: bottom_border_color,
  },
  action: { justifyContent: 'center', paddingHorizontal: whitespace_lg },
  pressed: { backgroundColor: background_color },
});
