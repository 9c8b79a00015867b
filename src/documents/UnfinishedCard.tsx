import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { Card } from '#/components/page/Card';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';
import { draftOf, useDocumentState } from '#/documents/documentStore';
import { resume, type Unfinished, workIn } from '#/documents/unfinished';
import { useStatePersistAt } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** The unfinished document of a kind, and the way back to it. Draws nothing where there is none. */
export function UnfinishedCard<State>(unfinished: Unfinished<State>) {
  const { slice } = unfinished;
  const draft = useDocumentState(draftOf(slice), (state) => state);
  const changedAt = useStatePersistAt(slice);
  const work = workIn(slice, draft);
  if (!work) return null;
  const facts: readonly Fact[] = [
    [$t({ defaultMessage: '单号：' }), work.about],
    ...(work.facts ?? []),
    [$t({ defaultMessage: '品项：' }), work.lines],
    [$t({ defaultMessage: '备注：' }), work.memo],
    [$t({ defaultMessage: '最近操作时间：' }), changedAt && dayjs(changedAt).format('YYYY-MM-DD HH:mm:ss')],
  ];
  return <UnfinishedFacts facts={facts} onResume={() => void resume(unfinished)} />;
}

export const UnfinishedFacts = ({
  facts,
  onResume,
}: {
  facts: readonly (Fact | false | undefined)[];
  onResume: () => void;
}) => (
  <Touchable onPress={onResume} style={styles.card}>
    <Card>
      <View style={styles.facts}>
        <Text size="h3" color="error" fontWeight="bold">
          {$t({ defaultMessage: '未完成单据' })}
        </Text>
        {facts.map(
          (fact) =>
            fact &&
            !!fact[1] && (
              <Text key={fact[0]} size="h4" color="grey" numberOfLines={2}>
                {fact[0]}
                {fact[1]}
              </Text>
            ),
        )}
      </View>
    </Card>
  </Touchable>
);

const styles = StyleSheet.create({
  card: { marginBottom: whitespace },
  facts: { gap: whitespace_xs },
});
