import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '#/components/Icon';
import { scaleFont } from '#/components/sizeScale';
import { Text } from '#/components/Text';
import { whitespace_xs } from '#/components/themeTokens';
import { $t } from '#/services/intl';
import { navigate } from '#/services/rootNavigation';

interface Props<Branch extends { branchName: string }> {
  value: readonly Branch[];
  onChange: (branches: Branch[]) => void;
  multiple?: boolean;
}

/** The branches that a query covers. A press lets the user choose others. */
export function SelectBranches<Branch extends { branchName: string }>({ value, onChange, multiple }: Props<Branch>) {
  const names =
    value.length > 3 ? $t({ defaultMessage: '多家门店' }) : value.map(({ branchName }) => branchName).join(',');
  return (
    <Pressable
      role="button"
      aria-label={names || $t({ defaultMessage: '选择门店' })}
      onPress={() => navigate('common/select-branches', { branches: value, onChange, multiple })}
      style={({ pressed }) => [styles.field, pressed && styles.dimmed]}
    >
      <Icon name="store" size={scaleFont(36)} color="#fff" />
      <Text size="h3" color="#fff" numberOfLines={1} style={styles.names}>
        {names}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  field: { flexDirection: 'row', alignItems: 'center', alignSelf: 'stretch', flex: 1, gap: whitespace_xs },
  dimmed: { opacity: 0.6 },
  names: { flexShrink: 1 },
});
