import { type ReactNode, useSyncExternalStore } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { followRefused, isAnythingRefused, sayNotStored } from '#/app/notStored';
import { AboveBar } from '#/components/page/foot';
import { Text } from '#/components/text/Text';
import { error_color, whitespace } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';

/** Shows the screens, with a mark below them while the device can't store unfinished documents. */
export function NotStoredMark({ children }: { children: ReactNode }) {
  const isShown = useSyncExternalStore(followRefused, isAnythingRefused);
  const { bottom } = useSafeAreaInsets();
  return (
    <>
      <AboveBar hasBar={isShown}>{children}</AboveBar>
      {isShown && (
        <Pressable role="button" onPress={sayNotStored} style={[styles.mark, { paddingBottom: whitespace + bottom }]}>
          <Text color="#fff">{$t({ defaultMessage: '未完成的单据没有存下' })}</Text>
        </Pressable>
      )}
    </>
  );
}

const styles = StyleSheet.create({ mark: { padding: whitespace, backgroundColor: error_color, alignItems: 'center' } });
