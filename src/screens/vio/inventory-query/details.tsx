import dayjs from 'dayjs';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Card } from '#/components/page/Card';
import { Page } from '#/components/page/Page';
import { orNone } from '#/components/text/orNone';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_xs } from '#/components/theme/themeTokens';
import { quantityIn } from '#/services/documents/quantityText';
import type { StockLot } from '#/services/goods/records';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { withYen } from '#/services/numbers/moneyText';
import { round } from '#/services/numbers/round';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { STOCK_PRICE } from '#/trade/stock/stockQuery';

export interface Params {
  itemName: string;
  items: StockLot[];
  /** The goods are sold directly, so only a distribution centre may see their cost. */
  isDirectItem?: boolean;
}

const day = (time: string | undefined): string => (time ? dayjs(time).format('YYYY-MM-DD') : '');
const daysSince = (time: string | undefined): string =>
  time ? String(dayjs().startOf('day').diff(dayjs(time).startOf('day'), 'day')) : '';

/** Shows the lots of a product with their dates, stocks and costs. */
function StockLots({ route }: ScreenProps<Params>) {
  const { itemName, items = [], isDirectItem = false } = route.params ?? {};
  const mayPrice = useSession(({ user }) => may(STOCK_PRICE) && (user.branchRdc || !isDirectItem));
  if (!itemName) return null;
  const price = (value: number | undefined) =>
    mayPrice ? (value === undefined ? '' : withYen(round(value, 4, 'halfUp'))) : '***';

  const factsOf = (lot: StockLot): [string, string | number | undefined][] => [
    [$t({ defaultMessage: '生产日期：' }), day(lot.lotProducingDate)],
    [$t({ defaultMessage: '入库单位：' }), lot.lotUseUnit],
    [$t({ defaultMessage: '成本单价：' }), price(lot.lotPrice)],
    [$t({ defaultMessage: '数量：' }), quantityIn(lot.lotUseAmount)],
    [$t({ defaultMessage: '基本单价：' }), price(lot.lotCostPrice)],
    [$t({ defaultMessage: '基本数量：' }), quantityIn(lot.lotAmount)],
    [$t({ defaultMessage: '基本单位：' }), lot.lotUnit],
    [$t({ defaultMessage: '换算率：' }), lot.lotRate],
    [$t({ defaultMessage: '首次入库数量：' }), quantityIn(lot.lotInitUseAmount)],
    [$t({ defaultMessage: '入库日期：' }), day(lot.inventoryLnDetailDate)],
    [$t({ defaultMessage: '在库天数：' }), daysSince(lot.inventoryLnDetailDate)],
    [$t({ defaultMessage: '供应商：' }), lot.supplierName],
  ];

  return (
    <Page>
      <ScrollView contentContainerStyle={styles.content}>
        <Card>
          <Text size="h1" color="dark" fontWeight="bold">
            {itemName}
          </Text>
        </Card>
        {items.map((lot, place) => (
          // Several branches may hold parts of one lot.
          <Card key={place}>
            <Text size="h3" color="dark" fontWeight="bold">
              {$t({ defaultMessage: '批次号：' })}
              {lot.lotNumber}
            </Text>
            <View style={styles.facts}>
              {factsOf(lot).map(([title, value]) => (
                <Text key={title} size="h4" color="grey" style={styles.fact}>
                  {title}
                  <Text size="h4" color="dark">
                    {orNone(value)}
                  </Text>
                </Text>
              ))}
            </View>
          </Card>
        ))}
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  content: { gap: whitespace },
  facts: { flexDirection: 'row', flexWrap: 'wrap', rowGap: whitespace_xs, marginTop: whitespace },
  fact: { width: '50%', paddingRight: whitespace },
});

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-query/details',
  component: StockLots,
  options: { title: $t({ defaultMessage: '库存查询' }) },
});
