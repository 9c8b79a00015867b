import { StyleSheet } from 'react-native';
import { PressArea } from '#/components/button/PressArea';
import { pressedBySpace } from '#/components/button/spaceKey';
import { Check } from '#/components/input/Check';
import { Text } from '#/components/text/Text';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  checked: boolean;
  disabled?: boolean;
  onPress: () => void;
  /** "全选" unless given. */
  children?: string;
}

/** The checkbox in the footer of a list that selects all rows. */
export const CheckAll = ({ checked, disabled, onPress, children }: Props) => (
  <PressArea
    role="checkbox"
    aria-checked={checked}
    disabled={disabled}
    {...pressedBySpace(onPress)}
    onPress={onPress}
    style={styles.row}
  >
    <Check checked={checked} />
    <Text size="h3" color="dark">
      {children ?? $t({ defaultMessage: '全选' })}
    </Text>
  </PressArea>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch', gap: whitespace_xs },
});
