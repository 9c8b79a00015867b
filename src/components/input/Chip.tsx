import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View, type ViewProps } from 'react-native';
import { pressedBySpace } from '#/components/button/spaceKey';
import { emsOf } from '#/components/text/emsOf';
import { Text } from '#/components/text/Text';
import { appWindow } from '#/components/theme/appWindow';
import { drawnWith, scaleSize } from '#/components/theme/sizeScale';
import {
  background_color,
  border_radius,
  button_border_color,
  font_size_h4,
  primary_color,
  whitespace,
  whitespace_lg,
  whitespace_xs,
} from '#/components/theme/themeTokens';

const GAP = scaleSize(18);
const MIN = scaleSize(158) + GAP;

/** The number of chips in a row: four, or fewer on narrow phones. */
const perLine = Math.min(4, Math.floor((appWindow().width - 2 * whitespace_lg + GAP) / MIN));

const ROOM = (appWindow().width - 2 * whitespace_lg + GAP) / perLine - GAP - whitespace_xs - 2;

/** Whether a label needs the place of two chips: a word of it is longer than a line, or it has more than two lines. */
const isWide = (label: ReactNode): boolean =>
  typeof label === 'string' &&
  Math.max(emsOf(label) / 2, ...label.split(/[\s\p{Script=Han}]+/u).map(emsOf)) * font_size_h4 > drawnWith(ROOM);

interface Props {
  active?: boolean;
  onPress?: () => void;
  /** "radio" for a single choice, "checkbox" for several, "button" for an action. */
  role?: 'radio' | 'checkbox' | 'button';
  /** The label. */
  children?: ReactNode;
}

export function Chip({ active = false, onPress = () => {}, role = 'checkbox', children }: Props) {
  const choice = role === 'button' ? undefined : { 'aria-checked': active, ...pressedBySpace(onPress) };
  return (
    <View style={[styles.cell, isWide(children) && styles.wide]}>
      <Pressable
        role={role}
        {...choice}
        onPress={onPress}
        style={({ pressed }) => [
          styles.chip,
          active ? styles.active : styles.inactive,
          pressed && (active ? styles.dimmed : styles.pressed),
        ]}
      >
        <Text size="h4" color={active ? '#fff' : 'dark'} numberOfLines={2} style={styles.label}>
          {children}
        </Text>
      </Pressable>
    </View>
  );
}

/** Chips side by side, wrapping onto further lines. */
export function ChipRow({ style, ...rest }: ViewProps) {
  return <View {...rest} style={[styles.row, style]} />;
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -GAP / 2 },
  cell: {
    width: `${100 / perLine}%`,
    minWidth: MIN,
    paddingHorizontal: GAP / 2,
    paddingTop: whitespace,
  },
  wide: { width: `${200 / perLine}%` },
  chip: {
    height: scaleSize(74),
    justifyContent: 'center',
    paddingHorizontal: whitespace_xs / 2,
    borderWidth: 1,
    borderRadius: border_radius,
  },
  active: { backgroundColor: primary_color, borderColor: primary_color },
  inactive: { backgroundColor: '#fff', borderColor: button_border_color },
  pressed: { backgroundColor: background_color },
  dimmed: { opacity: 0.8 },
  // Two lines fit into the chip.
  label: { textAlign: 'center', lineHeight: font_size_h4 * 1.2 },
});
