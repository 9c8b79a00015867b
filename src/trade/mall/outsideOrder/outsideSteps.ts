import { confirm, Stopped } from '#/components/overlay/ask';
import type { Step } from '#/documents/steps';
import type { OmsShopOrder } from '#/services/mall/omsOrderService';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import {
  awaitsAcceptance,
  awaitsPacking,
  cancelExchangeItem,
  EDIT_OUTSIDE_ORDERS,
  getOmsOrder,
  newUpdateOrderV2,
  type OmsOrder,
  type OmsOrderItem,
  omsShopList,
  orderLackItem,
} from '#/trade/mall/outsideOrder/omsService';
import {
  isAllPicked,
  isExchanged,
  isOwed,
  keepTaken,
  stillTaken,
  type Taken,
  withoutMark,
} from '#/trade/mall/outsideOrder/picking';
import { pickPlatformStore } from '#/trade/mall/outsideOrder/pickPlatformStore';

const mayEdit = () => may(EDIT_OUTSIDE_ORDERS);

type Listed = Pick<OmsShopOrder, 'id' | 'status'>;

/** Accepts a new order. */
export const acceptance = (after?: Step<Listed>['after']): Step<Listed> => ({
  text: $t({ defaultMessage: '接单' }),
  isOffered: (order) => awaitsAcceptance(order) && mayEdit(),
  act: ({ id }) => newUpdateOrderV2({ order_id: Number(id), action: 'LITE_ACCEPT' }),
  after,
});

interface Picked {
  order: OmsOrder;
  taken: Taken;
}

/** The parcel must hold all goods that the buyer still gets, and none that were paid back since they were picked. */
function isParcelRight({ order, taken }: Picked): true | string {
  if (!isAllPicked(taken, order)) return $t({ defaultMessage: '未全拣，不允许打包' });
  return stillTaken(taken, order) === taken || $t({ defaultMessage: '状态已改变，请核对后再操作' });
}

/** Packs an order. It is read first, as a refund or an exchange changes what must be picked. */
export const packing = (): Step<Picked> => ({
  text: $t({ defaultMessage: '打包' }),
  isOffered: ({ order }) => awaitsPacking(order),
  checks: [
    async (now) => ({ doc: { ...now, order: (await getOmsOrder(now.order.id)) ?? now.order }, next: 'goOn' }),
    isParcelRight,
  ],
  act({ order }) {
    const { id, fullname, branch } = getSession().unionUser;
    return newUpdateOrderV2({
      order_id: order.id,
      action: 'PACKAGE',
      operator_id: String(id),
      operator_name: fullname,
      user_center_shop_id: branch?.id,
    });
  },
});

// Steps with one line

export interface PickedLine {
  order: OmsOrder;
  line: OmsOrderItem;
}
const sentOf = ({ order, line }: PickedLine) => ({ order_id: order.id, order_item_id: line.id });
const isOpen = ({ order }: PickedLine): boolean => awaitsPacking(order) && mayEdit();

export const lack = (): Step<PickedLine> => ({
  text: $t({ defaultMessage: '缺货' }),
  isOffered: (now) => isOpen(now) && !now.line.lacked,
  checks: [({ line: { title } }) => confirm($t({ defaultMessage: '是否将{title}商品置为缺货状态' }, { title }))],
  act: (now) => orderLackItem(sentOf(now)),
});

/** Finds the platform store that sells the goods. Orders only name it, so the user chooses if the names don't tell. */
async function storeOf({ store_name, platform_str }: OmsOrder): Promise<number> {
  const stores = await omsShopList({ zorvane_id_null: false });
  const named = stores.filter(({ name, platform }) => name === store_name && platform?.str === platform_str);
  const [store] = named.length === 1 ? named : ((await pickPlatformStore()) ?? []);
  if (!store) throw new Stopped();
  return store.value;
}

/** Opens the goods that the buyer could get instead. Refunded lines can't be exchanged. */
export const exchange = (): Step<PickedLine> => ({
  text: $t({ defaultMessage: '换货' }),
  isOffered: (now) => isOpen(now) && isOwed(now.line),
  act: async ({ order, line }) =>
    navigate('oms/oms-orders/replace-goods', {
      storeId: await storeOf(order),
      orderId: order.id,
      orderGoodId: line.id,
    }),
  after() {},
});

export const exchangeEnd = (): Step<PickedLine> => ({
  text: $t({ defaultMessage: '取消换货' }),
  isOffered: (now) => isOpen(now) && isExchanged(now.line),
  async act(now) {
    await cancelExchangeItem(sentOf(now));
    keepTaken(now.order.id, (taken) => withoutMark(taken, now.line.id));
  },
});
