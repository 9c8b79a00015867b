import { Image, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { useReconnect } from '#/components/hooks/useReconnect';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import errorPicture from '#assets/img/load-error.png';

interface Props {
  message: string;
  onRetry: () => void;
}

/** Shown in place of content that couldn't be loaded, which is loaded again when the connection returns. */
export function LoadFailure({ message, onRetry }: Props) {
  useReconnect(onRetry);
  return (
    <View style={styles.column}>
      <Image source={errorPicture} style={styles.picture} />
      <Text role="alert" size="h3" color="grey" style={styles.message}>
        {message}
      </Text>
      <Button type="primary" size="sm" onPress={onRetry}>
        {$t({ defaultMessage: '重试' })}
      </Button>
    </View>
  );
}

const styles = StyleSheet.create({
  column: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: whitespace,
    padding: whitespace_lg,
  },
  picture: { width: scaleSize(232), height: scaleSize(260) },
  message: { textAlign: 'center' },
});
