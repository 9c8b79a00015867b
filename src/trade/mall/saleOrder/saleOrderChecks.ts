import { confirm } from '#/components/overlay/ask';
import type { DocumentCheck } from '#/documents/savedKind';
import { $t } from '#/services/text/intl';
import { isCycle, isDueNow } from '#/trade/mall/saleOrder/cycle';
import { DIFFERS, queryweightdiffpay, transferSaleOrder, type WeightDifference } from '#/trade/mall/saleOrder/handOver';
import {
  awaitsTopUp,
  isToWeigh,
  isUnderRefund,
  linesOf,
  type OrderAtHand,
  workOn,
} from '#/trade/mall/saleOrder/saleOrder';
import { readSaleOrderDetail, type ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';
import { hasStore, noStoreText, worksFor } from '#/trade/mall/userStore';

/** Checks and questions before the steps of an order. */
type OrderCheck = <Now extends OrderAtHand>(now: Now) => ReturnType<DocumentCheck<Now, void>>;

export const asks =
  (title: () => string, text: () => string): OrderCheck =>
  () =>
    confirm(text(), { title: title() });

// Stores

const isHere = ({ own, order }: OrderAtHand) => worksFor(own, order.pick_branch_id);

/** Returns why an order of another store can't be moved to the user's; undefined if it can. A `reason` forbids it. */
export function whyElsewhere(now: OrderAtHand, reason = ''): string | undefined {
  const { order, own, settings } = now;
  if (isHere(now)) return undefined;
  if (!hasStore(own)) return noStoreText();
  if (!settings.not_allow_change_pick_branch && !reason) return undefined;
  return $t(
    { defaultMessage: '订单属于{store}，{reason}不支持跨店{work}' },
    { store: order.pick_branch_name ?? '', reason, work: workOn(order) },
  );
}

/** Moves an order of another store to the user's, if the user agrees. The step goes on with the moved order. */
export const bringsHere: OrderCheck = async (now) => {
  const { order, own } = now;
  const refusal = whyElsewhere(now);
  if (refusal || isHere(now)) return refusal;
  const question = $t(
    { defaultMessage: '订单属于{store}，是否流转到本店{work}' },
    { store: order.pick_branch_name ?? '', work: workOn(order) },
  );
  if (!(await confirm(question))) return false;
  await transferSaleOrder({ id: order.id, branch_id: own.id! });
  return { doc: { ...now, order: await readSaleOrderDetail(order.id) }, next: 'goOn' };
};

const staysThere =
  (text: () => string): OrderCheck =>
  (now) =>
    isHere(now) || (hasStore(now.own) ? text() : noStoreText());
export const isOurDelivery = staysThere(() => $t({ defaultMessage: '配送订单不支持流转核销，请切换核销门店操作' }));
export const isOurParcel = staysThere(() => $t({ defaultMessage: '快递订单不支持跨店发货，请切换核销门店操作' }));

// Goods that are paid by weight

export const isPaidUp: OrderCheck = ({ order }) =>
  !awaitsTopUp(order) || $t({ defaultMessage: '订单还未补款，请补款后再进行核销' });

const weighed = ({ order }: OrderAtHand) => linesOf(order).filter(({ weight_diff_flag }) => weight_diff_flag);
/** The typed weight of a line, or the ordered one. */
const weightNow = ({ weights }: OrderAtHand, line: ZorvaneSaleOrderDetail): number | undefined =>
  (isToWeigh(line) ? weights[line.detail_num] : undefined) ?? line.weight;

export const asksForWeights: OrderCheck = (now) =>
  weighed(now)
    .filter(isToWeigh)
    .every((line) => weightNow(now, line) !== line.weight) ||
  confirm($t({ defaultMessage: '存在多退少补商品未修改商品重量，是否直接核销？' }));

/** The weights to settle, of all lines that are paid by weight. */
export const differenceOf = (now: OrderAtHand): WeightDifference => ({
  branch_id: (now.own.all_branch ? undefined : now.own.id) ?? now.order.pick_branch_id!,
  order_id: now.order.id,
  items: weighed(now).map((line) => ({
    item_id: line.detail_num,
    total_weight: weightNow(now, line),
    weight_diff_flag: true,
  })),
});

export const agreesToDifference: OrderCheck = async (now) => {
  const { code, msg = '' } = await queryweightdiffpay(differenceOf(now));
  if (code !== DIFFERS) return true;
  const kind = msg.includes('待退') ? $t({ defaultMessage: '退款单' }) : $t({ defaultMessage: '补款单' });
  return confirm($t({ defaultMessage: '该订单{msg}, 是否确定生成{kind}' }, { msg, kind }), {
    title: $t({ defaultMessage: '多退少补' }),
  });
};

// Goods that leave

/** Reads the order again: the buyer may have paid or asked for a refund, or a colleague may have handed it over. */
export const readsAgain: OrderCheck = async (now) => ({
  doc: { ...now, order: await readSaleOrderDetail(now.order.id) },
  next: 'goOn',
});

const hasNoRefundPending: OrderCheck = ({ order }) =>
  !linesOf(order).some(isUnderRefund) || $t({ defaultMessage: '存在退款中的商品，请先处理退款申请' });

export const isDueToday: OrderCheck = ({ order }) =>
  !isCycle(order) || linesOf(order).some(isDueNow) || $t({ defaultMessage: '订单无可核销的商品' });

/** Stops settling and handing over while a refund is open. */
export const disputeChecks: readonly OrderCheck[] = [readsAgain, hasNoRefundPending];
