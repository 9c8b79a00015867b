import { ScrollView, StyleSheet, View } from 'react-native';
import { useLoad } from '#/components/hooks/useLoad';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { InfoCard } from '#/documents/InfoCard';
import { twoDecimals } from '#/services/fund/money';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { orderGroups } from '#/trade/mall/saleOrder/orderQuery';
import {
  querySaleOrderNumberPage,
  type ZorvaneSaleOrderCounts,
  type ZorvaneSaleOrderQuery,
} from '#/trade/mall/saleOrder/zorvaneOrderService';

export interface Params {
  /** The query of the order list. */
  sendParams: ZorvaneSaleOrderQuery;
  /** The index of its tab. */
  active: number;
}

const whole = (figure = 0): string => figure.toFixed(0);

function Figures({ counts, active }: { counts: ZorvaneSaleOrderCounts; active: number }) {
  const key = orderGroups()[active]?.key;
  return (
    <InfoCard
      facts={[
        [$t({ defaultMessage: '订单合计' }), whole(key && counts[`${key}_count`])],
        [$t({ defaultMessage: '商品合计' }), whole(key && counts[`${key}_product_count`])],
        [$t({ defaultMessage: '实付金额合计' }), twoDecimals(key && counts[`${key}_payment_money`])],
      ]}
    />
  );
}

/** Shows the totals of the listed orders, and the goods that buyers haven't fetched yet. */
function GoodsToFetch({ route: { params } }: ScreenProps<Params>) {
  const { sendParams, active } = params;
  const found = useLoad(async () => (await querySaleOrderNumberPage(sendParams)) ?? {}, [sendParams]);
  return (
    <Page>
      <Loaded from={found}>
        {(counts) => {
          const goods = counts.wait_pick_product_details ?? [];
          return (
            <ScrollView>
              <Figures counts={counts} active={active} />
              <Card
                header={$t(
                  { defaultMessage: '待核销商品数量：{count}' },
                  { count: sum(goods.map(({ wait_pick_amount }) => wait_pick_amount)) },
                )}
              >
                {goods.map(({ product_name, variant, total_amount, wait_pick_amount }, place) => (
                  <View key={place} style={styles.goods}>
                    <View style={styles.row}>
                      <Text size="h3" color="dark" style={styles.left}>
                        {product_name}
                      </Text>
                      <Text size="h3" color="dark">
                        {$t({ defaultMessage: '合计：{amount}' }, { amount: total_amount })}
                      </Text>
                    </View>
                    <View style={styles.row}>
                      <Text size="h4" color="grey" style={styles.left}>
                        {variant}
                      </Text>
                      <Text size="h4" color="primary">
                        {$t({ defaultMessage: '待核销：{amount}' }, { amount: wait_pick_amount })}
                      </Text>
                    </View>
                  </View>
                ))}
              </Card>
            </ScrollView>
          );
        }}
      </Loaded>
    </Page>
  );
}

const styles = StyleSheet.create({
  goods: { gap: whitespace_xs, paddingVertical: whitespace_xs },
  row: { flexDirection: 'row', gap: whitespace },
  left: { flex: 1 },
});

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-mall-order/product-details',
  component: GoodsToFetch,
  options: { title: $t({ defaultMessage: '商品明细' }) },
});
