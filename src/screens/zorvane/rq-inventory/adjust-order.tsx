import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { StockOrderList, SYNCED } from '#/trade/mall/store/StockOrderList';
import { stockAfter } from '#/trade/mall/store/storeStock';
import type { StockOrderLine, ZorvaneInventoryOrder } from '#/trade/mall/store/zorvaneInventoryService';

export interface Params {
  branch_id: number;
}

function lineFacts(line: StockOrderLine, { direction }: ZorvaneInventoryOrder): string[] {
  const { inventory_amount = 0, inventory_lock_amount = 0 } = line;
  const after = stockAfter(line, direction);
  return [
    $t({ defaultMessage: '原库存：{amount}' }, { amount: inventory_amount }),
    $t({ defaultMessage: '调整后库存：{amount}' }, { amount: after.amount ?? '' }),
    $t({ defaultMessage: '锁定库存：{amount}' }, { amount: inventory_lock_amount }),
    $t({ defaultMessage: '调整后可售：{amount}' }, { amount: after.useful }),
  ];
}

/** Shows the manual changes of a store's stock. */
const Adjustments = ({ navigation, route }: ScreenProps<Params>) => (
  <StockOrderList
    navigation={navigation}
    branch_id={route.params.branch_id}
    types={{ except_order_type: SYNCED }}
    lineFacts={lineFacts}
  />
);

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/rq-inventory/adjust-order',
  component: Adjustments,
  options: { title: $t({ defaultMessage: '调整记录' }) },
});
