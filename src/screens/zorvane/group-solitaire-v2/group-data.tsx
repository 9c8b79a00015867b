import { useLoad } from '#/components/hooks/useLoad';
import { Loaded } from '#/components/page/Loaded';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { GroupFigures } from '#/trade/mall/group/GroupFigures';
import { chainTotals, figuresOf, groupPromotionSummary } from '#/trade/mall/group/groupSales';

export interface Params {
  /** Empty if the activity has no id. */
  id: number | '';
}

function ChainFigures({ route }: ScreenProps<Params>) {
  const { id } = route.params;
  const names = { orders: $t({ defaultMessage: '支付订单数' }), buyers: $t({ defaultMessage: '支付人数' }) };
  const found = useLoad(async () => (await groupPromotionSummary({ promotion_id: id })) ?? {}, [id]);
  return (
    <Loaded from={found}>
      {(summary) => (
        <GroupFigures
          totals={chainTotals(summary)}
          lines={summary.products ?? []}
          figuresOf={(line) => figuresOf(line, names)}
        />
      )}
    </Loaded>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/group-data',
  component: ChainFigures,
  options: { title: $t({ defaultMessage: 'Brisko数据' }) },
});
