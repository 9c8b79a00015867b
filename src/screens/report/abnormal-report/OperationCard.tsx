import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { asText } from '#/components/text/asText';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { amountText } from '#/trade/report/figureText';
import { branchLabel } from '#/trade/report/groups';
import type { AbnormalRecord } from '#/trade/report/summaries';

interface Props {
  operation: AbnormalRecord;
  /** Shows the price before and after a change. */
  showsPrices?: boolean;
  /** Shown below the facts, such as the goods. */
  children?: ReactNode;
}

/** Shows an operation of a cashier with its time and money. */
export const OperationCard = ({ operation, showsPrices, children }: Props) => {
  const { type, orderNo, branchName, outBranchName, money, stdPrice, price, amount, date, operator } = operation;
  const prices = [amountText(stdPrice), amountText(price), amount ?? '--'].join('/');
  return (
    <Card>
      <View style={styles.lines}>
        <Line
          left={
            <Text size="h3" color="primary" fontWeight="bold">
              {inWords(type)}
            </Text>
          }
          right={orderNo}
        />
        <Line
          left={branchLabel(branchName, { outBranchName })}
          right={labelled($t({ defaultMessage: '涉及金额' }), amountText(money))}
        />
        {showsPrices && <Line right={labelled($t({ defaultMessage: '原价/实价/数量' }), prices)} />}
        <Line left={date} right={labelled($t({ defaultMessage: '操作人' }), operator)} />
        {children}
      </View>
    </Card>
  );
};

const labelled = (label: string, value: string | undefined): string => `${label} ${value ?? '--'}`;

const Line = ({ left, right }: { left?: ReactNode; right: string }) => (
  <View style={styles.line}>
    <View style={styles.left}>{asText(left, { size: 'h4', color: 'grey' })}</View>
    <Text size="h4" color="dark" style={styles.right}>
      {right}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  lines: { gap: whitespace_xs },
  line: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace },
  left: { flexShrink: 1 },
  right: { flexShrink: 1, textAlign: 'right' },
});
