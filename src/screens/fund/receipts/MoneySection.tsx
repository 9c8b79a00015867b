import { StyleSheet } from 'react-native';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Explained } from '#/components/text/Explained';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { moneyText, yuanText } from '#/services/numbers/moneyText';
import { $t } from '#/services/text/intl';
import { openCalculation } from '#/trade/payment/openCalculation';
import type { Payment } from '#/trade/payment/payment';
import { amountDue, availableOf, deduction, isPaymentSettled, type PaymentFigures } from '#/trade/payment/paymentOrder';

/** Shows the part that the balance pays, and the rest. */
export function MoneySection({ payment, figures }: { payment: Payment; figures: PaymentFigures }) {
  const deducted = deduction(figures);
  const due = amountDue(figures);
  const isRed = isPaymentSettled(figures.status) ? (deducted ?? 0) < 0 : !((availableOf(figures.balance) ?? 0) > 0);
  return (
    <List style={styles.section}>
      {deducted !== undefined && (
        <ListItem
          title={
            <Explained
              title={$t({ defaultMessage: '记账户可用余额抵扣' })}
              help={$t({
                defaultMessage:
                  '正数代表现在总部欠门店的账，要货时可以抵扣。负数代表现在门店欠总部的账，要货时需要缴清。',
              })}
            />
          }
          arrow
          onPress={() => void payment.run(openCalculation)}
          extra={
            <Text
              size="h3"
              fontWeight="bold"
              color={isRed ? 'error' : isPaymentSettled(figures.status) ? 'dark' : 'primary'}
            >
              {moneyText(deducted)}
            </Text>
          }
        />
      )}
      <ListItem
        title={<Explained title={$t({ defaultMessage: '资金支付' })} help={$t({ defaultMessage: '需要支付的钱' })} />}
        extra={
          <Text size="h1" color="error" fontWeight="bold">
            {yuanText(due)}
          </Text>
        }
      />
    </List>
  );
}

const styles = StyleSheet.create({ section: { marginBottom: whitespace } });
