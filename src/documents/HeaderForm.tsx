import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { List } from '#/components/list/List';
import { Page } from '#/components/page/Page';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { mayReplace, type Unfinished } from '#/documents/unfinished';
import { $t } from '#/services/text/intl';

interface Props<State> {
  /** The rows that a new document begins with. */
  children: ReactNode;
  isComplete: boolean;
  onStart: () => void;
  /** The text of the button; "确定" unless given. */
  action?: string;
  /** The unfinished document of this kind. The user is asked before a new one replaces it. */
  unfinished?: Unfinished<State>;
  /** Number of the existing document that the new one is about. An unfinished one about the same number goes on. */
  about?: string;
  /** Shown below the button and the unfinished document. */
  below?: ReactNode;
}

/** Starts a new document, or continues the unfinished one. */
export function HeaderForm<State>({ children, isComplete, onStart, action, unfinished, about, below }: Props<State>) {
  const start = async () => {
    if (!unfinished || (await mayReplace(unfinished, { about }))) onStart();
  };
  return (
    <Page>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>{children}</List>
        <View style={styles.action}>
          <Button type="primary" size="lg" disabled={!isComplete} onPress={() => void start()}>
            {action ?? $t({ defaultMessage: '确定' })}
          </Button>
        </View>
        {unfinished && <UnfinishedCard {...unfinished} />}
        {below}
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  action: { padding: whitespace_lg, paddingVertical: whitespace_lg * 1.5 },
});
