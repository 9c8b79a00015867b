import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow, type StateTag } from '#/documents/DocumentRow';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { type StockLock, type ZorvaneInventory, zorvaneInventoryLog } from '#/trade/mall/store/zorvaneInventoryService';

export interface Params {
  item: ZorvaneInventory;
  branch_id: number;
}

const states = (): Record<string, string> => ({
  CREATED: $t({ defaultMessage: '待支付' }),
  UNPAID: $t({ defaultMessage: '待支付' }),
  PAID: $t({ defaultMessage: '已支付' }),
  UNDONE: $t({ defaultMessage: '已支付' }),
  SORTED: $t({ defaultMessage: '已分拣' }),
  SHIPPED: $t({ defaultMessage: '已发货' }),
  FINISHED: $t({ defaultMessage: '已完成' }),
  COMPLETE: $t({ defaultMessage: '已完成' }),
  CLOSED: $t({ defaultMessage: '已取消' }),
});
const stateOf = ({ order_state = '', refund_state }: StockLock): StateTag | undefined => {
  if (refund_state === 'REFUNDING') return { type: 'error', text: $t({ defaultMessage: '退款中' }) };
  const text = states()[order_state];
  return text ? { type: 'process', text } : undefined;
};

/** The page size, as one answer holds all orders. */
const ALL = Number.MAX_SAFE_INTEGER;

/** Shows the orders that lock a part of the stock. */
const LockingOrders = ({ navigation, route }: ScreenProps<Params>) => {
  const { item, branch_id } = route.params;
  return (
    <DocumentList<StockLock>
      navigation={navigation}
      limit={ALL}
      fetch={async ({ keywords }) =>
        (await zorvaneInventoryLog({ variant_id: item.variant_id, branch_id })).filter(({ order_id }) =>
          mentions(keywords, order_id),
        )
      }
      keyExtractor={({ order_id }) => order_id}
      search={{ placeholder: $t({ defaultMessage: '请输入订单编号' }) }}
      renderItem={(lock) => (
        <DocumentRow
          number={lock.order_id}
          state={stateOf(lock)}
          facts={[
            [$t({ defaultMessage: '商品数量：' }), lock.amount],
            [$t({ defaultMessage: '下单时间：' }), lock.create_at],
          ]}
        />
      )}
    />
  );
};

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/rq-inventory/lock-order',
  component: LockingOrders,
  options: { title: $t({ defaultMessage: '锁定记录' }) },
});
