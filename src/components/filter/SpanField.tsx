import { Pressable, StyleSheet, View } from 'react-native';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { background_color, dark_color, whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  start?: string;
  end?: string;
  onPress: () => void;
}

/** The start and the end of a range of days or hours. */
export const SpanField = ({ start, end, onPress }: Props) => (
  <Pressable role="button" onPress={onPress} style={({ pressed }) => [styles.span, pressed && styles.dimmed]}>
    <End value={start} placeholder={$t({ defaultMessage: '选择开始时间' })} />
    <View style={styles.dash} />
    <End value={end} placeholder={$t({ defaultMessage: '选择结束时间' })} />
  </Pressable>
);

const End = ({ value, placeholder }: { value?: string; placeholder: string }) => (
  <View style={styles.end}>
    <Text size={value ? 'h3' : 'h4'} color={value ? 'dark' : 'light'} numberOfLines={1}>
      {value || placeholder}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  span: { flexDirection: 'row', alignItems: 'center', gap: whitespace_xs, marginTop: whitespace },
  dimmed: { opacity: 0.6 },
  end: {
    flex: 1,
    height: scaleSize(70),
    justifyContent: 'center',
    alignItems: 'center',
    borderRadius: scaleSize(35),
    backgroundColor: background_color,
  },
  dash: { width: scaleSize(20), height: 1, backgroundColor: dark_color },
});
