import { StyleSheet } from 'react-native';
import { HeaderButton } from '#/components/header/HeaderButton';
import { Modal } from '#/components/overlay/Modal';
import { Text } from '#/components/text/Text';
import { whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';

interface Props {
  /** The number of entries. The button is hidden at 0. */
  amount?: number;
  clear: () => void;
}

export function HeaderClear({ amount = 0, clear }: Props) {
  if (!(amount > 0)) return null;
  const ask = () =>
    Modal.alert('清空商品', '请确认是否清空商品?', [{ text: '取消' }, { text: '确定', onPress: clear }], 'clear');
  return (
    <HeaderButton onPress={ask} style={styles.room}>
      <Text size="h3" color="#fff">
        清空
      </Text>
    </HeaderButton>
  );
}

const styles = StyleSheet.create({ room: { paddingRight: whitespace_lg, paddingLeft: whitespace_xs } });
