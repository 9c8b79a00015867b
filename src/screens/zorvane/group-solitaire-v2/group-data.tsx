import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { GroupFigures } from '#/trade/mall/group/GroupFigures';
import { chainTotals, type GroupDataLine, groupPromotionSummary } from '#/trade/mall/group/groupSales';
import type { NamedValue } from '#/trade/report/figureText';

export interface Params {
  /** Empty where the activity has none. */
  id: number | '';
}

const figuresOf = (line: GroupDataLine): NamedValue[] => [
  { name: $t({ defaultMessage: '实付金额' }), value: line.order_money_summary, precision: 2 },
  { name: $t({ defaultMessage: '销量' }), value: line.sold_amount },
  { name: $t({ defaultMessage: '支付订单数' }), value: line.order_count },
  { name: $t({ defaultMessage: '核销数量' }), value: line.shipped_product_amount },
  { name: $t({ defaultMessage: '核销订单数' }), value: line.shipped_order_count },
  { name: $t({ defaultMessage: '未核销数量' }), value: line.un_shipped_product_amount },
  { name: $t({ defaultMessage: '支付人数' }), value: line.customer_count },
];

function ChainFigures({ route }: ScreenProps<Params>) {
  const { id } = route.params;
  const found = useLoad(async () => (await groupPromotionSummary({ promotion_id: id })) ?? {}, [id]);
  return (
    <Loaded from={found}>
      {(summary) => <GroupFigures totals={chainTotals(summary)} lines={summary.products ?? []} figuresOf={figuresOf} />}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/group-data',
  component: ChainFigures,
  options: { title: $t({ defaultMessage: 'Brisko数据' }) },
});
