import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  onPress: () => void;
  /** Another button, below. */
  children?: ReactNode;
}

/** Replaces a screen or tab that threw an error or couldn't be loaded. */
export const TryAgain = ({ onPress, children }: Props) => (
  <Page>
    <Pressable role="button" style={styles.retry} onPress={onPress}>
      <Text color="grey">{$t({ defaultMessage: '加载失败，点击重试' })}</Text>
    </Pressable>
    {children && <View style={styles.other}>{children}</View>}
  </Page>
);

const styles = StyleSheet.create({
  retry: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  other: { padding: whitespace_lg },
});
