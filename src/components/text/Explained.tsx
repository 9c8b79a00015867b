import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Modal } from '#/components/overlay/Modal';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { font_size_h3, light_color, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  title: string;
  help: string;
  style?: StyleProp<ViewStyle>;
}

/** A title with an explanation that a press shows. */
export const Explained = ({ title, help, style }: Props) => (
  <Touchable
    onPress={() => Modal.alert($t({ defaultMessage: '提示' }), help, [{ text: $t({ defaultMessage: '确定' }) }])}
    style={[styles.row, style]}
  >
    <Text size="h3" color="dark" style={styles.title}>
      {title}
    </Text>
    <Icon name="tip" size={font_size_h3} color={light_color} />
  </Touchable>
);

const styles = StyleSheet.create({
  row: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', gap: whitespace_xs },
  title: { flexShrink: 1 },
});
