import { confirm } from '#/components/overlay/ask';
import type { Step } from '#/documents/steps';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  detailCancel,
  type ProductVariantBranchOrder,
  type SavedPriceOrder,
  STOP_ORDERS,
} from '#/trade/mall/priceOrder/priceOrderService';
import { IN_FORCE } from '#/trade/mall/priceOrder/priceOrderView';

const mayStop = ({ effective_state, canceled_at }: SavedPriceOrder): boolean =>
  effective_state !== IN_FORCE && !canceled_at && may(STOP_ORDERS);

const stopping = (title: () => string): Step<SavedPriceOrder> => ({
  text: $t({ defaultMessage: '中止' }),
  isOffered: mayStop,
  act: ({ id }) => detailCancel({ id }),
  after: () => navigate('zorvane/zorvane-product-price/result', { type: 'success', title: title() }),
});

/** Stops an order in the list. The swipe and the press on its button count as confirmation. */
export const stopFromList = () => stopping(() => $t({ defaultMessage: '操作成功' }));

export const stopOpened = (): Step<ProductVariantBranchOrder> => ({
  ...stopping(() => $t({ defaultMessage: '中止成功' })),
  isOffered: (order) => !!order.state && mayStop(order),
  checks: [() => confirm($t({ defaultMessage: '请确认是否中止单据?' }))],
});
