import dayjs from 'dayjs';
import { ScrollView } from 'react-native';
import { CardChart } from '#/components/chart/CardChart';
import type { ChartSource } from '#/components/chart/chartSource';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { rateOf } from '#/services/goods/units';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { quotient, round } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import type { RequestItemFigures } from '#/trade/requisition/requestCalendarService';
import type { RequestGoods, RequestOrderLine } from '#/trade/requisition/requestLine';

export interface Params {
  item: RequestOrderLine & RequestItemFigures;
  goods: RequestGoods;
  /** The sales of each day, after a row of headings. */
  source: ChartSource;
}

const shown = (figure = 0) => String(round(figure, 3, 'halfUp'));

/** Shows the sales and the stock of a product, to decide on the order. */
function CalendarGoods({ route }: ScreenProps<Params>) {
  const { item, goods, source } = route.params;
  const inTransferUnit = (limit = 0) =>
    String(round(quotient(limit, rateOf({ itemUseRate: goods.itemTransferRate })), 2, 'halfUp'));
  const made = goods.itemProductingDate;
  return (
    <Page>
      <ScrollView>
        <InfoCard
          title={$t({ defaultMessage: '历史销售走势' })}
          facts={[[$t({ defaultMessage: '单位：' }), item.itemUnit]]}
        />
        <CardChart type="line" source={source} />
        <InfoCard
          title={$t({ defaultMessage: '销售信息' })}
          facts={[
            [$t({ defaultMessage: '昨日销量：' }), shown(item.yesSaleQty)],
            [$t({ defaultMessage: '上周同期：' }), shown(item.lastWeekQty)],
            [$t({ defaultMessage: '近四周同期平均:' }), shown(item.lastFourWeekAvgQty)],
            [$t({ defaultMessage: '近7/14天平均：' }), `${shown(item.sevenAvgQty)}/${shown(item.fourTeenAvgQty)}`],
          ]}
        />
        <InfoCard
          title={$t({ defaultMessage: '库存信息' })}
          facts={[
            [$t({ defaultMessage: '已订量：' }), shown(item.requestQty)],
            [$t({ defaultMessage: '在途量：' }), shown(item.onroadQty)],
            [$t({ defaultMessage: '当前库存：' }), shown(item.itemInventoryQty)],
            [$t({ defaultMessage: '中心库存：' }), shown(item.inventoryCenterQty)],
            [$t({ defaultMessage: '生产日期：' }), made ? dayjs(made).format('YYYY-MM-DD') : ''],
          ]}
        />
        <InfoCard
          title={$t({ defaultMessage: '商品信息' })}
          facts={[
            [$t({ defaultMessage: '订购上限：' }), inTransferUnit(goods.itemRequestUpperLimit)],
            [$t({ defaultMessage: '订购下限：' }), inTransferUnit(goods.itemRequestLowerLimit)],
            [$t({ defaultMessage: '订购基数：' }), shown(goods.dcmRequestMultiple)],
          ]}
        />
      </ScrollView>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/request-calendar/detail',
  component: CalendarGoods,
  options: ({ route }) => ({ title: route.params.item.itemName }),
});
