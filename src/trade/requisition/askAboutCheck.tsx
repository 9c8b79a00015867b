import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonGroup } from '#/components/button/ButtonGroup';
import { Check } from '#/components/input/Check';
import { askAbove } from '#/components/overlay/overlayHost';
import { Popup } from '#/components/overlay/Popup';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { moneyText } from '#/services/numbers/moneyText';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { Cart } from '#/trade/requisition/cart';
import { type CheckRule, requisitionMoney } from '#/trade/requisition/checkRules';
import type { CheckEntry } from '#/trade/requisition/requestOrderService';
import { requestPrice } from '#/trade/requisition/requisition';

interface Question {
  rule: CheckRule;
  entries: readonly CheckEntry[];
  cart: Cart;
}

interface Props extends Question {
  /** Receives the chosen entries, or nothing when the user refuses. */
  onAnswer: (chosen?: CheckEntry[]) => void;
  onClosed: () => void;
}

/** Shows the goods that a check has found, and the lines as the proposed change would leave them. */
function CheckSheet({ rule, entries, cart, onAnswer, onClosed }: Props) {
  const [isOpen, setOpen] = useState(true);
  const [left, setLeft] = useState<ReadonlySet<CheckEntry>>(new Set());
  const chosen = entries.filter((entry) => !left.has(entry));
  const lines = cart.details;
  const seesPrices = may(requestPrice(cart));

  const answer = (given?: CheckEntry[]) => {
    if (!isOpen) return;
    setOpen(false);
    onAnswer(given);
  };
  const toggle = (entry: CheckEntry) =>
    setLeft((now) => new Set(now.has(entry) ? [...now].filter((each) => each !== entry) : [...now, entry]));
  const [no, yes] = rule.refusalGoesOn
    ? [$t({ defaultMessage: '否' }), $t({ defaultMessage: '是' })]
    : [$t({ defaultMessage: '取消' }), $t({ defaultMessage: '确定' })];

  return (
    <Popup
      title={rule.message}
      height={0.8}
      visible={isOpen}
      maskClosable={false}
      animationType="none"
      onAnimationEnd={(opened) => opened || onClosed()}
      footer={
        <ButtonGroup
          actions={[
            { text: no, type: 'warning', onPress: () => answer() },
            { text: yes, type: 'primary', onPress: () => answer(chosen) },
          ]}
        />
      }
    >
      {rule.preview && (
        <Text size="h3" color="dark" style={styles.row}>
          {$t(
            { defaultMessage: '调整后预计订单金额¥{money}' },
            { money: seesPrices ? moneyText(requisitionMoney(rule.preview(lines, chosen, cart))) : '***' },
          )}
        </Text>
      )}
      {entries.map((entry) => {
        const line = lines.find(({ itemNum }) => itemNum === entry.itemNum);
        const facts = rule.facts?.(entry, line);
        const hours = entry.requestTimeRange ? `(${entry.requestTimeRange})` : '';
        const name = `${entry.itemName ?? line?.itemName ?? ''}${hours}`;
        return (
          facts && (
            <View key={entry.itemNum} style={styles.row}>
              <View style={styles.facts}>
                <Text size="h3" color="dark" fontWeight="bold">
                  {name}
                </Text>
                {facts.map((fact) => (
                  <Text key={fact} color="grey">
                    {fact}
                  </Text>
                ))}
              </View>
              {rule.ticks && <Check checked={!left.has(entry)} aria-label={name} onChange={() => toggle(entry)} />}
            </View>
          )
        );
      })}
    </Popup>
  );
}

/** Shows the result of a check. Resolves to the chosen entries, or to nothing when the user refuses. */
export const askAboutCheck = (question: Question): Promise<CheckEntry[] | undefined> =>
  askAbove((asked) => <CheckSheet {...question} {...asked} />);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingVertical: whitespace,
    paddingHorizontal: whitespace_lg,
    gap: whitespace,
  },
  facts: { flexShrink: 1, gap: whitespace_xs },
});
