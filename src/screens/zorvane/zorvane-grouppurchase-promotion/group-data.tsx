import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { GroupFigures } from '#/trade/mall/group/GroupFigures';
import {
  figuresOf,
  getZorvaneGrouppurchasePromotionProductFind,
  type PurchaseDataLine,
  purchaseTotals,
} from '#/trade/mall/group/groupSales';
import type { NamedValue } from '#/trade/report/figureText';

export interface Params {
  /** The activity from the list. */
  item: { id?: number };
}

const purchaseFigures = (line: PurchaseDataLine): NamedValue[] => [
  ...figuresOf(line, { orders: $t({ defaultMessage: '成团订单数' }), buyers: $t({ defaultMessage: '成团人数' }) }),
  { name: $t({ defaultMessage: '新人成团订单数' }), value: line.new_purchase_order_count },
  { name: $t({ defaultMessage: '新人核销订单数' }), value: line.new_purchase_shipped_order_count },
];

function PurchaseFigures({ route }: ScreenProps<Params>) {
  const { id = '' } = route.params.item;
  const found = useLoad(() => getZorvaneGrouppurchasePromotionProductFind({ promotion_id: id }), [id]);
  return (
    <Loaded from={found}>
      {(lines) => <GroupFigures totals={purchaseTotals(lines)} lines={lines} figuresOf={purchaseFigures} />}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/group-data',
  component: PurchaseFigures,
  options: { title: $t({ defaultMessage: '拼团数据' }) },
});
