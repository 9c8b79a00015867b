import { ScrollView, StyleSheet, View } from 'react-native';
import { Touchable } from '#/components/button/Touchable';
import { useLoad } from '#/components/hooks/useLoad';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { perUnit } from '#/services/numbers/unitPriceText';
import { $t } from '#/services/text/intl';
import {
  billState,
  billYuan,
  type PosBill,
  type PosBillLine,
  type PosBillPayment,
  paymentTexts,
} from '#/trade/till/bills/posBill';
import { posOrderRead } from '#/trade/till/bills/posOrderService';

export interface Params {
  /** The number of the bill. */
  id: string;
  /** The time at which the bill was closed. */
  order_time?: string;
}

function Payment({ payment, bill }: { payment: PosBillPayment; bill: PosBill }) {
  const { name, cash, paid, buyer } = paymentTexts(payment, bill);
  return (
    <>
      <View style={styles.row}>
        <Text size="h3" color="dark">
          {name}
        </Text>
        <Text size="h3" color="primary">
          {cash && (
            <Text size="h4" color="grey">
              {cash}{' '}
            </Text>
          )}
          {paid}
        </Text>
      </View>
      {buyer && (
        <View style={styles.row}>
          <Text size="h4" color="grey">
            {buyer.paid}
          </Text>
          <Text size="h4" color="grey">
            {buyer.saved}
          </Text>
        </View>
      )}
    </>
  );
}

/** Shows one sale. A press opens its product, if the bill names it. */
function Line({ line }: { line: PosBillLine }) {
  const { pos_variant_dto: goods, order_detail_item: name } = line;
  const unit = goods?.item_unit ?? '';
  return (
    <Touchable
      role={goods ? 'button' : undefined}
      disabled={!goods}
      onPress={() => goods && navigate('vio/goods-search/detail', { itemNum: goods.item_num })}
    >
      <Card style={styles.line}>
        <View style={styles.row}>
          <Text
            size="h3"
            color={name?.includes('【退】') ? 'error' : 'dark'}
            fontWeight="bold"
            numberOfLines={1}
            style={styles.name}
          >
            {name}
          </Text>
          <Text size="h3" color="error" fontWeight="bold">
            {billYuan(line.order_detail_money)}
          </Text>
        </View>
        <View style={styles.row}>
          <Text size="h4" color="grey">
            {perUnit(billYuan(line.order_detail_price), unit)}
          </Text>
          <Text size="h4" color="grey">
            {`${line.order_detail_amount ?? '--'}${unit}`}
          </Text>
        </View>
        {!!line.order_detail_memo && (
          <Text size="sm" color="grey">
            {line.order_detail_memo}
          </Text>
        )}
      </Card>
    </Touchable>
  );
}

/** Shows a bill with its payments and sales. */
function ClosedBill({ route }: ScreenProps<Params>) {
  const { id, order_time } = route.params;
  const found = useLoad(() => posOrderRead({ order_no: id, order_time }), [id, order_time]);
  return (
    <Page>
      <Loaded from={found} empty={<NoData />}>
        {(bill) => (
          <ScrollView>
            <InfoCard
              facts={[
                [$t({ defaultMessage: '单据号' }), id],
                [$t({ defaultMessage: '结账时间' }), bill.order_time ?? order_time],
                [$t({ defaultMessage: '单据状态' }), billState(bill.state)],
                [$t({ defaultMessage: '付款金额' }), billYuan(bill.order_pay_money)],
              ]}
            />
            <Card style={styles.line}>
              {(bill.payments ?? []).map((payment, index) => (
                <Payment key={index} payment={payment} bill={bill} />
              ))}
            </Card>
            {(bill.order_details ?? []).map((line, index) => (
              <Line key={index} line={line} />
            ))}
          </ScrollView>
        )}
      </Loaded>
    </Page>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', justifyContent: 'space-between', gap: whitespace, paddingVertical: whitespace_xs },
  line: { marginBottom: whitespace },
  name: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-bills-closed/detail',
  component: ClosedBill,
  options: { title: $t({ defaultMessage: '账单详情' }) },
});
