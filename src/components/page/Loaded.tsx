import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import type { Load } from '#/components/hooks/useLoad';
import { Spin } from '#/components/page/Spin';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';
import errorPicture from '#assets/img/load-error.png';

interface Props<Data> {
  /** What `useLoad` has returned. */
  from: Load<Data>;
  /** Takes the place of an answer that is absent, and of an empty list. */
  empty?: ReactNode;
  children: (data: NonNullable<Data>) => ReactNode;
}

/** Draws a screen, or a part of it, from what was loaded. Until then it covers the place, or says what went wrong. */
export function Loaded<Data>({ from: { data, error, isLoading, reload }, empty, children }: Props<Data>) {
  const hasNothing = data === undefined || data === null || (!!empty && Array.isArray(data) && data.length === 0);
  if (!hasNothing) return children(data);
  if (isLoading) return <Spin />;
  return error === undefined ? empty : <Failure message={messageOf(error)} onRetry={() => void reload()} />;
}

const Failure = ({ message, onRetry }: { message: string; onRetry: () => void }) => (
  <View style={styles.failure}>
    <Image source={errorPicture} style={styles.picture} />
    <Text role="alert" size="h3" color="grey" style={styles.message}>
      {message}
    </Text>
    <Button type="primary" size="sm" onPress={onRetry}>
      {$t({ defaultMessage: '重试' })}
    </Button>
  </View>
);

const styles = StyleSheet.create({
  failure: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: whitespace,
    padding: whitespace_lg,
    backgroundColor: '#fff',
  },
  picture: { width: scaleSize(330), height: scaleSize(369) },
  message: { textAlign: 'center' },
});
