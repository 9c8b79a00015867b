import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet } from 'react-native';
import { PressReach } from '#/components/button/PressArea';
import { Text, type TextSize } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  button_border_color,
  disabled_color,
  error_color,
  primary_color,
  warning_color,
  whitespace_xs,
} from '#/components/theme/themeTokens';

const looks = StyleSheet.create({
  primary: { backgroundColor: primary_color },
  error: { backgroundColor: error_color },
  warning: { backgroundColor: warning_color },
  ghost: { backgroundColor: '#fff', borderWidth: 1, borderColor: button_border_color },
  disabled: { backgroundColor: disabled_color },
});

const sizes = StyleSheet.create({
  md: { height: scaleSize(74), borderRadius: scaleSize(37) },
  lg: { height: scaleSize(90), borderRadius: scaleSize(45) },
  sm: { height: scaleSize(74), borderRadius: scaleSize(37), width: scaleSize(200) },
  // Keeps the width of its label in a column whose children are stretched.
  xs: { height: scaleSize(50), borderRadius: scaleSize(25), paddingHorizontal: scaleSize(22), alignSelf: 'center' },
});

const labelSizes: Record<keyof typeof sizes, TextSize> = { md: 'h1', lg: 'h1', sm: 'h3', xs: 'h3' };

const shadowColors: Partial<Record<keyof typeof looks, string>> = {
  primary: 'rgba(76,150,115,0.63)',
  ghost: 'rgba(221,221,221,0.61)',
  disabled: 'rgba(187,187,187,0.5)',
};
/** Offset and blur of the shadow, in points. */
const shadows: Record<keyof typeof sizes, string | undefined> = {
  md: '0 4px 5px',
  lg: '0 8px 7px',
  sm: '0 3px 9px',
  xs: undefined,
};

interface Props {
  type?: 'primary' | 'error' | 'warning' | 'ghost';
  size?: keyof typeof sizes;
  disabled?: boolean;
  loading?: boolean;
  shadow?: boolean;
  onPress?: () => void;
  children?: ReactNode;
}

export function Button({ type, size = 'md', disabled = false, loading = false, shadow, onPress, children }: Props) {
  const look = disabled ? 'disabled' : type;
  const shadowColor = shadow && look && shadowColors[look];
  return (
    <Pressable
      role="button"
      aria-busy={loading}
      disabled={disabled}
      onPress={loading ? undefined : onPress}
      style={({ pressed }) => [
        styles.button,
        sizes[size],
        look && looks[look],
        shadowColor && shadows[size] ? { boxShadow: `${shadows[size]} ${shadowColor}` } : undefined,
        (pressed || loading) && styles.dimmed,
      ]}
    >
      {size === 'xs' && <PressReach />}
      <Text size={labelSizes[size]} color={look === 'ghost' ? 'grey' : '#fff'} numberOfLines={1}>
        {children}
      </Text>
      {loading && <ActivityIndicator size="small" color="#fff" />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { flexDirection: 'row', justifyContent: 'center', alignItems: 'center', gap: whitespace_xs },
  dimmed: { opacity: 0.8 },
});
