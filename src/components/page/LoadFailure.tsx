import { StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  message: string;
  onRetry?: () => void;
}

/** Why nothing is shown, and the way to try again. */
export const LoadFailure = ({ message, onRetry }: Props) => (
  <View style={styles.middle}>
    <Card>
      <View style={styles.column}>
        <Text role="alert" size="sm" color="grey" style={styles.message}>
          {message}
        </Text>
        {onRetry && (
          <Button type="ghost" size="xs" onPress={onRetry}>
            {$t({ defaultMessage: '重试' })}
          </Button>
        )}
      </View>
    </Card>
  </View>
);

const styles = StyleSheet.create({
  middle: { flexGrow: 1, justifyContent: 'center' },
  column: { alignItems: 'center', gap: whitespace },
  message: { textAlign: 'center' },
});
