import { Pressable, StyleSheet } from 'react-native';
import { Icon } from '#/components/text/Icon';
import { Text } from '#/components/text/Text';
import { scaleFont } from '#/components/theme/sizeScale';
import { whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  branches: readonly { branchName: string }[];
  /** Shown when there are no branches. */
  otherwise?: string;
  /** Absent when the branches can't be changed. */
  onPress?: () => void;
}

/** The names of the chosen branches, in white for green bars. */
export function BranchNames({ branches, otherwise = '', onPress }: Props) {
  const names =
    branches.length > 3
      ? $t({ defaultMessage: '多家门店' })
      : branches.map(({ branchName }) => branchName).join(',') || otherwise;
  return (
    <Pressable
      role={onPress && 'button'}
      aria-label={names || $t({ defaultMessage: '选择门店' })}
      disabled={!onPress}
      onPress={onPress}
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
