import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { sum } from '#/services/numbers/round';
import { $t } from '#/services/text/intl';
import { StockOrderList, SYNCED } from '#/trade/mall/store/StockOrderList';
import type { StockOrderLine } from '#/trade/mall/store/zorvaneInventoryService';

export interface Params {
  branch_id: number;
}

const totals = (lines: readonly StockOrderLine[]): string =>
  $t(
    { defaultMessage: '品项：{count}　合计数量：{amount}' },
    { count: lines.length, amount: sum(lines.map(({ amount }) => amount)) },
  );

/** Shows the changes of a store's stock by the tills. */
const Synchronisations = ({ navigation, route }: ScreenProps<Params>) => (
  <StockOrderList
    navigation={navigation}
    branch_id={route.params.branch_id}
    types={{ order_type: SYNCED }}
    lineFacts={({ amount = 0 }) => [`x${amount}`]}
    totals={totals}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/rq-inventory/sync-order',
  component: Synchronisations,
  options: { title: $t({ defaultMessage: '同步记录' }) },
});
