import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { LoadAgain } from '#/components/page/LoadAgain';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { grey_color } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  /** The state of the next page. */
  state: 'possible' | 'running' | 'failed' | 'end';
  hasRecords: boolean;
  onRetry: () => void;
}

/** The last line of a paged list. */
export function ListFooter({ state, hasRecords, onRetry }: Props) {
  if (state === 'failed') return <LoadAgain onPress={onRetry} />;
  return (
    <View style={styles.footer}>
      {state === 'running' && <ActivityIndicator size="small" color={grey_color} />}
      {state === 'end' && hasRecords && <Text color="grey">{$t({ defaultMessage: '已显示全部' })}</Text>}
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { height: scaleSize(80), alignItems: 'center', justifyContent: 'center' },
});
