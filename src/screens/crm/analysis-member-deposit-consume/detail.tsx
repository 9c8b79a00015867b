import { ScrollView, StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { Money } from '#/components/money/Money';
import { Price } from '#/components/money/Price';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg, whitespace_xs } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import type { CardOperationRecord } from '#/screens/crm/analysis-member-deposit-consume/cardDepositConsumeService';
import {
  billOf,
  type CardOperationKind,
  operationFacts,
  operationKinds,
} from '#/screens/crm/analysis-member-deposit-consume/cardOperations';
import { quantityIn } from '#/services/documents/quantityText';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type CenterBillLine, getPosOrder } from '#/trade/till/bills/posOrderService';

export interface Params {
  item: CardOperationRecord;
  kind?: CardOperationKind;
}

/** Shows one operation of a member's card, with the goods bought in a shop. */
function CardOperation({ route }: ScreenProps<Params>) {
  const { item, kind = 'consume' } = route.params;
  const orderNo = billOf(kind, item);
  const bill = useLoad(async () => (orderNo ? await getPosOrder(orderNo) : undefined), [orderNo]);
  return (
    <Page>
      <ScrollView>
        <InfoCard title={orderNo ? $t({ defaultMessage: '消费详情' }) : undefined} facts={operationFacts(kind, item)} />
        {orderNo && <Loaded from={bill}>{({ posOrderDetails }) => <Goods lines={posOrderDetails ?? []} />}</Loaded>}
      </ScrollView>
    </Page>
  );
}

const RETURNED = 4;

const Goods = ({ lines }: { lines: readonly CenterBillLine[] }) => (
  <>
    <Text role="heading" size="h2" color="dark" fontWeight="bold" style={styles.heading}>
      {$t({ defaultMessage: '商品详情' })}
    </Text>
    {lines.map((line, index) => {
      const isReturned = line.orderDetailStateCode === RETURNED;
      const unit = line.orderDetailOnlineUnit ?? '';
      return (
        <Card key={index} style={styles.card}>
          <View style={styles.line}>
            <Text
              size="h2"
              color={isReturned ? 'error' : 'dark'}
              fontWeight="bold"
              numberOfLines={1}
              style={styles.name}
            >
              {isReturned && $t({ defaultMessage: '[退货]' })}
              {line.orderDetailItem}
            </Text>
            <Money size="sm" price={line.orderDetailMoney} />
          </View>
          <View style={styles.line}>
            <View style={styles.name}>
              <Price unit={unit} price={line.orderDetailPrice} />
            </View>
            <Text size="h3" color="dark" fontWeight="bold">
              {quantityIn(line.orderDetailAmount, unit)}
            </Text>
          </View>
        </Card>
      );
    })}
  </>
);

const styles = StyleSheet.create({
  heading: { paddingHorizontal: whitespace_lg, paddingVertical: whitespace },
  card: { marginBottom: whitespace },
  line: { flexDirection: 'row', alignItems: 'center', gap: whitespace, paddingVertical: whitespace_xs },
  name: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'crm/analysis-member-deposit-consume/detail',
  component: CardOperation,
  options: ({ route: { params } }) => ({
    title: params?.kind ? operationKinds()[params.kind] : $t({ defaultMessage: '明细详情' }),
  }),
});
