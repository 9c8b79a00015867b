import { StyleSheet } from 'react-native';
import { askToClearGoods } from '#/components/header/askToClearGoods';
import { HeaderButton } from '#/components/header/HeaderButton';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  /** The number of entries. The button is hidden at 0. */
  amount?: number;
  clear: () => void;
  /** The question before clearing, unless it is about the goods of a document. */
  question?: string;
}

export function HeaderClear({ amount = 0, clear, question }: Props) {
  if (!(amount > 0)) return null;
  const ask = async () => {
    if (await (question ? confirm(question, { type: 'clear' }) : askToClearGoods())) clear();
  };
  return (
    <HeaderButton onPress={() => void ask()} style={styles.room}>
      <Text size="h3" color="#fff">
        {$t({ defaultMessage: '清空' })}
      </Text>
    </HeaderButton>
  );
}

const styles = StyleSheet.create({ room: { paddingRight: whitespace_lg, paddingLeft: whitespace_xs } });
