import { StyleSheet } from 'react-native';
import { HeaderButton } from '#/components/header/HeaderButton';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  /** The number of entries. The button is hidden at 0. */
  amount?: number;
  clear: () => void;
  /** Asked first, where the goods of a document aren't meant. */
  question?: string;
}

export function HeaderClear({ amount = 0, clear, question }: Props) {
  if (!(amount > 0)) return null;
  const ask = () =>
    Modal.alert(
      question ? $t({ defaultMessage: '提示' }) : $t({ defaultMessage: '清空商品' }),
      question ?? $t({ defaultMessage: '请确认是否清空商品?' }),
      [{ text: $t({ defaultMessage: '取消' }) }, { text: $t({ defaultMessage: '确定' }), onPress: clear }],
      'clear',
    );
  return (
    <HeaderButton onPress={ask} style={styles.room}>
      <Text size="h3" color="#fff">
        {$t({ defaultMessage: '清空' })}
      </Text>
    </HeaderButton>
  );
}

const styles = StyleSheet.create({ room: { paddingRight: whitespace_lg, paddingLeft: whitespace_xs } });
