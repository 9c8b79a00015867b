import type { ReactNode } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

interface Props {
  onPress: () => void;
  /** Another way on, below. */
  children?: ReactNode;
}

/** Stands in place of a screen, or of a tab of one, that broke or could not be fetched. */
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
