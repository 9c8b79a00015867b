import { StyleSheet } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { useReconnect } from '#/components/hooks/useReconnect';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { $t } from '#/services/text/intl';

/** A line beside loaded data. Says that a part is missing or old, and loads it again, also when the connection returns. */
export function LoadAgain({ onPress }: { onPress: () => void }) {
  useReconnect(onPress);
  return (
    <Touchable onPress={onPress} style={styles.line}>
      <Text size="h4" color="primary">
        {$t({ defaultMessage: '加载失败，点击重试' })}
      </Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  line: { height: scaleSize(80), alignItems: 'center', justifyContent: 'center' },
});
