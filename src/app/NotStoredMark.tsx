import { useSyncExternalStore } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { followRefused, isAnythingRefused, sayNotStored } from '#/app/notStored';
import { Text } from '#/components/text/Text';
import { error_color, whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

/** Stays below every screen while unfinished documents are on no device. */
export function NotStoredMark() {
  const isShown = useSyncExternalStore(followRefused, isAnythingRefused);
  const { bottom } = useSafeAreaInsets();
  return (
    isShown && (
      <Pressable role="button" onPress={sayNotStored} style={[styles.mark, { paddingBottom: whitespace + bottom }]}>
        <Text color="#fff">{$t({ defaultMessage: '未完成的单据没有存下' })}</Text>
      </Pressable>
    )
  );
}

const styles = StyleSheet.create({ mark: { padding: whitespace, backgroundColor: error_color, alignItems: 'center' } });
