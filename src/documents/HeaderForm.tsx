import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { List } from '#/components/list/List';
import { Page } from '#/components/page/Page';
import { whitespace_lg } from '#/components/theme/themeTokens';
import { UnfinishedCard } from '#/documents/UnfinishedCard';
import { askToStartAnew, type Unfinished } from '#/documents/unfinished';
import { $t } from '#/services/text/intl';

interface Props<State> {
  /** The rows that a new document begins with. */
  children: ReactNode;
  isComplete: boolean;
  onStart: () => void;
  /** What the button says; "确定" unless given. */
  action?: string;
  /** The document of this kind that was begun and not saved. A new one replaces it after a question. */
  unfinished?: Unfinished<State>;
  /** The existing document that was chosen for the new one. An unfinished one about the same goes on. */
  about?: string;
  /** What else is worth a look before. */
  below?: ReactNode;
}

/** Where a new document begins, or an unfinished one goes on. */
export function HeaderForm<State>({ children, isComplete, onStart, action, unfinished, about, below }: Props<State>) {
  const start = async () => {
    if (!unfinished || (await askToStartAnew(unfinished, about))) onStart();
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
