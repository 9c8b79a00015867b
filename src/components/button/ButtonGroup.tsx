import { Pressable, StyleSheet, View } from 'react-native';
import { FitText } from '#/components/text/FitText';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import {
  bottom_border_color,
  disabled_color,
  error_color,
  font_size_h1,
  grey_color,
  primary_color,
  warning_color,
  whitespace,
} from '#/components/theme/themeTokens';

export interface FooterAction {
  /** The label, also used as the key. It must be unique in its group. */
  text: string;
  /** With type "round": "primary", "error", "warning" or "gray". Otherwise any colour of `Text`. */
  type?: string;
  onPress?: () => void;
  disabled?: boolean;
}

interface Props {
  actions: FooterAction[];
  /** "round" joins the actions into one pill of coloured segments; otherwise they share a flat bar. */
  type?: 'round';
}

const fills: Record<string, string> = {
  primary: primary_color,
  error: error_color,
  warning: warning_color,
  gray: grey_color,
};

export function ButtonGroup({ actions, type }: Props) {
  return type === 'round' ? <Pill actions={actions} /> : <FlatBar actions={actions} />;
}

function Pill({ actions }: Pick<Props, 'actions'>) {
  return (
    <View style={styles.pill}>
      {actions.map(({ text, type = '', onPress, disabled }) => (
        <Pressable
          key={text}
          role="button"
          disabled={disabled}
          onPress={onPress}
          style={({ pressed }) => [
            styles.segment,
            actions.length > 1 && styles.besideOthers,
            { backgroundColor: disabled ? disabled_color : fills[type] },
            pressed && styles.dimmed,
          ]}
        >
          <FitText size="h1" color="#fff">
            {text}
          </FitText>
        </Pressable>
      ))}
    </View>
  );
}

function FlatBar({ actions }: Pick<Props, 'actions'>) {
  return (
    <View style={styles.bar}>
      {actions.map(({ text, type, onPress, disabled }, index) => (
        <Pressable
          key={text}
          role="button"
          disabled={disabled}
          onPress={onPress}
          style={({ pressed }) => [styles.share, index > 0 && styles.split, pressed && styles.pressed]}
        >
          <Text size="h1" color={disabled ? 'light' : type} numberOfLines={2} style={styles.label}>
            {text}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  pill: { flexDirection: 'row', height: scaleSize(74), borderRadius: scaleSize(37), overflow: 'hidden' },
  segment: {
    minWidth: scaleSize(160),
    flexShrink: 1,
    paddingHorizontal: whitespace,
    justifyContent: 'center',
    alignItems: 'center',
  },
  // Longer labels get more room before they become smaller, and the label of a single button all that there is.
  besideOthers: { maxWidth: scaleSize(240) },
  dimmed: { opacity: 0.8 },
  bar: {
    flexDirection: 'row',
    height: scaleSize(90),
    backgroundColor: '#fff',
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: bottom_border_color,
  },
  share: { flex: 1, justifyContent: 'center', alignItems: 'center' },
  label: { textAlign: 'center', lineHeight: font_size_h1 * 1.25 },
  split: { borderLeftWidth: StyleSheet.hairlineWidth, borderLeftColor: bottom_border_color },
  pressed: { backgroundColor: bottom_border_color },
});
