import { ScrollView, StyleSheet } from 'react-native';
import { confirm } from '#/components/overlay/ask';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import type { Fact } from '#/documents/DocumentRow';
import { $t } from '#/services/text/intl';

/** Asks before something is saved that buyers will see at once, and says what it comes to. */
export const saveQuestion = (verb: string, noun: string, facts: readonly (Fact | false)[]): Promise<boolean> =>
  confirm(
    <>
      <Text size="h3" color="dark" style={styles.question}>
        {$t({ defaultMessage: '请确认是否{verb}?' }, { verb })}
      </Text>
      <ScrollView style={styles.facts}>
        {facts.map(
          (fact) =>
            fact && (
              <Text key={fact[0]} size="h4" color="grey" style={styles.fact}>
                {fact[0]}
                {fact[1]}
              </Text>
            ),
        )}
      </ScrollView>
    </>,
    { title: $t({ defaultMessage: '{verb}{noun}' }, { verb, noun }) },
  );

const styles = StyleSheet.create({
  question: { textAlign: 'center', marginBottom: whitespace },
  facts: { maxHeight: scaleSize(360) },
  fact: { marginTop: whitespace_xs },
});
