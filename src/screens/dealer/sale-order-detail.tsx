import { ListItem } from '#/components/list/ListItem';
import { orNone } from '#/components/text/orNone';
import { figure, LineView, moneyFigure } from '#/screens/dealer/LineView';
import { isLotItem } from '#/services/goods/isLotItem';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { WholesaleGoods, WholesaleLine } from '#/trade/wholesale/wholesaleLines';
import type { WholesaleSaleOrder } from '#/trade/wholesale/wholesaleOrders';

export interface Params {
  item: WholesaleLine;
  goods: WholesaleGoods;
  order: WholesaleSaleOrder;
}

/** Shows one line of a sale. Goods kept by lot are weighed with their packing if the account set does so. */
function SaleLine({ navigation, route }: ScreenProps<Params>) {
  const { item, goods, order } = route.params;
  const { itemUnit: unit } = item;
  const enableTare = useSession(({ setting }) => setting.enableTare);
  const isLotLine = isLotItem({ itemCostMode: goods.itemCostMode, branchNum: order.branchNum });
  const isWeighed = isLotLine && enableTare;
  const isNetKnown = isWeighed && order.state.stateCode > 1;
  return (
    <LineView
      item={item}
      goods={goods}
      quantityTitle={$t({ defaultMessage: '销售数量' })}
      priceTitle={$t({ defaultMessage: '销售单价' })}
      more={[
        isWeighed && figure($t({ defaultMessage: '皮重' }), item.itemTare, unit),
        isNetKnown && figure($t({ defaultMessage: '净重' }), item.suttle, unit),
      ]}
      morePrices={[isNetKnown && moneyFigure($t({ defaultMessage: '净单价' }), item.unitPrice)]}
      onClose={() => navigation.goBack()}
    >
      {isLotLine && <ListItem title={$t({ defaultMessage: '批次号' })} extra={orNone(item.itemLotNumber)} />}
    </LineView>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'dealer/sale-order-detail',
  component: SaleLine,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
