import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { List } from '#/components/list/List';
import { Page } from '#/components/page/Page';
import { whitespace_lg } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';
import { replaceDraft } from '#/documents/replaceDraft';
import { UnfinishedCard, UnfinishedFacts } from '#/documents/UnfinishedCard';
import { startAnew, type Unfinished } from '#/documents/unfinished';
import { $t } from '#/services/text/intl';

interface Facts {
  facts: readonly (Fact | false | undefined)[];
  onResume: () => void;
}

interface Props<State> {
  /** The rows that a new document begins with. */
  children: ReactNode;
  isComplete: boolean;
  onStart: () => void;
  /** What the button says; "确定" unless given. */
  action?: string;
  /** The document of this kind that was begun and not saved. A new one replaces it after a question. */
  unfinished?: Unfinished<State> | Facts | boolean;
  /** What else is worth a look before. */
  below?: ReactNode;
}

/** Where a new document begins, or an unfinished one goes on. */
export function HeaderForm<State>({ children, isComplete, onStart, action, unfinished, below }: Props<State>) {
  const hasSlice = typeof unfinished === 'object' && 'slice' in unfinished;
  const start = () => (hasSlice ? void startAnew(unfinished, onStart) : replaceDraft(!!unfinished, onStart));
  return (
    <Page>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>{children}</List>
        <View style={styles.action}>
          <Button type="primary" size="lg" disabled={!isComplete} onPress={start}>
            {action ?? $t({ defaultMessage: '确定' })}
          </Button>
        </View>
        {hasSlice && <UnfinishedCard {...unfinished} />}
        {typeof unfinished === 'object' && !hasSlice && <UnfinishedFacts {...unfinished} />}
        {below}
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  action: { padding: whitespace_lg, paddingVertical: whitespace_lg * 1.5 },
});
