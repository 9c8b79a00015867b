import type { ReactNode } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { List } from '#/components/list/List';
import { Card } from '#/components/page/Card';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';
import { replaceDraft } from '#/documents/replaceDraft';
import { $t } from '#/services/text/intl';

interface Unfinished {
  facts: readonly (Fact | false | undefined)[];
  onResume: () => void;
}

interface Props {
  /** The rows that a new document begins with. */
  children: ReactNode;
  isComplete: boolean;
  onStart: () => void;
  /** What the button says; "确定" unless given. */
  action?: string;
  /** The document of this kind that was begun and not saved. A new one replaces it after a question. `true` only asks. */
  unfinished?: Unfinished | boolean;
  /** What else is worth a look before. */
  below?: ReactNode;
}

/** Where a new document begins, or an unfinished one goes on. */
export function HeaderForm({ children, isComplete, onStart, action, unfinished, below }: Props) {
  return (
    <Page>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>{children}</List>
        <View style={styles.action}>
          <Button type="primary" size="lg" disabled={!isComplete} onPress={() => replaceDraft(!!unfinished, onStart)}>
            {action ?? $t({ defaultMessage: '确定' })}
          </Button>
        </View>
        {typeof unfinished === 'object' && <UnfinishedCard {...unfinished} />}
        {below}
      </ScrollView>
    </Page>
  );
}

const UnfinishedCard = ({ facts, onResume }: Unfinished) => (
  <Pressable role="button" onPress={onResume} style={({ pressed }) => pressed && styles.pressed}>
    <Card>
      <View style={styles.facts}>
        <Text size="h3" color="error" fontWeight="bold">
          {$t({ defaultMessage: '未完成单据' })}
        </Text>
        {facts.map(
          (fact) =>
            fact && (
              <Text key={fact[0]} size="h4" color="grey">
                {fact[0]}
                {fact[1]}
              </Text>
            ),
        )}
      </View>
    </Card>
  </Pressable>
);

const styles = StyleSheet.create({
  action: { padding: whitespace_lg, paddingVertical: whitespace_lg * 1.5 },
  facts: { gap: whitespace_xs, paddingVertical: whitespace },
  pressed: { opacity: 0.7 },
});
