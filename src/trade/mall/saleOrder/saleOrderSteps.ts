import { confirm, leaveIt, Stopped } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import type { DocumentCheck } from '#/documents/savedKind';
import type { Step } from '#/documents/steps';
import { errorCode } from '#/services/http/reply';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { asksText } from '#/trade/mall/asksText';
import { tells } from '#/trade/mall/notices';
import * as handOver from '#/trade/mall/saleOrder/handOver';
import * as is from '#/trade/mall/saleOrder/saleOrder';
import { mayCancel, mayHandOver, mayRefund, type OrderAtHand } from '#/trade/mall/saleOrder/saleOrder';
import * as check from '#/trade/mall/saleOrder/saleOrderChecks';
import { ALREADY_PRINTED, saleOrderPrint, type ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

type OrderStep = Step<OrderAtHand>;

/** Shows the result of a step. Its buttons lead to the next order, or back to this one for further steps. */
export const showOrderDone = ({ order: { id } }: { order: Pick<ZorvaneSaleOrder, 'id'> }): void =>
  replace('zorvane/zorvane-mall-order/result', {
    title: $t({ defaultMessage: '操作成功' }),
    type: 'success',
    document: {
      text: $t({ defaultMessage: '订单{id}' }, { id }),
      onPress: () => navigate('zorvane/zorvane-mall-order/sale-order-detail', { id }),
    },
  });

export const openRefund = (id: string): void => navigate('zorvane/refund-order-v2/refund-order-detail', { id });

/** Only one refund can be open at a time. */
const hasNoOpenRefund: DocumentCheck<OrderAtHand, void> = async ({ order }) => {
  const open = order.sale_order_refunds?.find(({ refund_state }) => refund_state === 'REFUNDING');
  if (!open) return true;
  const text = $t({ defaultMessage: '当前订单有待处理的退款单，请处理后再操作退款' });
  if (await confirm(text, { ok: $t({ defaultMessage: '去处理' }) })) openRefund(open.refund_id);
  return false;
};

const settlement = (
  isOpen: (order: OrderAtHand['order']) => boolean,
  isHere: DocumentCheck<OrderAtHand, void>,
): OrderStep => ({
  text: $t({ defaultMessage: '多退少补' }),
  isOffered: ({ order }) => isOpen(order) && is.awaitsWeighing(order) && mayHandOver(),
  checks: [...check.disputeChecks, check.asksForWeights, isHere, check.agreesToDifference],
  act: (now) => handOver.weightdiffpayService(check.differenceOf(now)),
  after: showOrderDone,
});

const arrival = (
  way: OrderAtHand['order']['pick_type'],
  isOurs: DocumentCheck<OrderAtHand, void>,
  question: () => string,
  act: (sent: { id: string }) => unknown,
): OrderStep => ({
  text: $t({ defaultMessage: '确认送达' }),
  isOffered: ({ order }) => is.isShippedBy(way)(order) && mayHandOver(),
  checks: [isOurs, check.readsAgain, check.asks(() => $t({ defaultMessage: '确认送达' }), question)],
  act: ({ order: { id } }) => act({ id }),
  after: showOrderDone,
});

/** Makes the mall print the order at the store. */
export const printStep = (): OrderStep => ({
  text: $t({ defaultMessage: '打印' }),
  isOffered: () => true,
  async act({ order: { id } }) {
    try {
      await saleOrderPrint(id);
    } catch (error) {
      if (errorCode(error) !== ALREADY_PRINTED) throw error;
      if (!(await confirm($t({ defaultMessage: '该订单已成功打印过，是否确认重复打印?' })))) throw new Stopped();
      await saleOrderPrint(id, true);
    }
  },
  after: () => void Toast.success($t({ defaultMessage: '发送成功' }), 2),
});

/** All steps of a whole order, in the order of its buttons. State and rights decide which are shown. */
export const orderSteps = (): OrderStep[] => [
  settlement(is.isForPickUp, check.bringsHere),
  {
    text: $t({ defaultMessage: '核销' }),
    isOffered: ({ order }) =>
      is.isForPickUp(order) &&
      !is.awaitsWeighing(order) &&
      !(is.awaitsTopUp(order) && order.weight_diff_order_id) &&
      mayHandOver(),
    checks: [
      ...check.disputeChecks,
      check.isPaidUp,
      check.bringsHere,
      check.asks(
        () => $t({ defaultMessage: '核销' }),
        () => $t({ defaultMessage: '请确认是否核销?' }),
      ),
    ],
    act: ({ order: { id } }) => handOver.verifySaleOrder({ id }),
    after: showOrderDone,
  },
  {
    text: $t({ defaultMessage: '取消补差' }),
    undoes: true,
    isOffered: ({ order }) =>
      is.isForPickUp(order) && is.awaitsTopUp(order) && !!order.weight_diff_order_id && mayHandOver(),
    checks: [() => confirm($t({ defaultMessage: '确定取消补款单？' }), { cancel: leaveIt() }), check.readsAgain],
    act: ({ order }) => handOver.cancelWeightDiffPay({ order_id: order.weight_diff_order_id! }),
  },
  {
    text: $t({ defaultMessage: '退款' }),
    undoes: true,
    isOffered: ({ order }) => is.isRefundable(order) && mayRefund(),
    checks: [
      tells(
        'isInfoConfirm',
        ({ order }) => is.awaitsTopUp(order),
        () => $t({ defaultMessage: '商品存在未支付的补款单，订单退款后将同步取消该补款单' }),
      ),
      hasNoOpenRefund,
    ],
    act: ({ order, own }) =>
      navigate('zorvane/zorvane-mall-order/refund', {
        saleOrderDetail: order,
        branch_id: own.all_branch ? undefined : own.id,
      }),
    after() {},
  },
  {
    text: $t({ defaultMessage: '配货' }),
    isOffered: ({ order }) => is.awaitsDistribution(order) && mayRefund(),
    checks: [check.readsAgain, check.bringsHere],
    act: ({ order }) => navigate('zorvane/zorvane-mall-order/sale-order-distribution', { saleOrderDetail: order }),
    after() {},
  },
  {
    text: $t({ defaultMessage: '发货' }),
    isOffered: ({ order }) => is.isForExpress(order) && mayHandOver(),
    checks: [
      check.isOurParcel,
      ({ order }) =>
        !is.linesOf(order).some(({ param }) => param?.express_id) ||
        $t({ defaultMessage: '订单已部分发货，请前往后台处理或选中单商品进行单商品发货' }),
    ],
    act: ({ order }) =>
      navigate('zorvane/zorvane-mall-order/ship-order', {
        saleOrderDetail: order,
        pick_type: 'EXPRESS',
        initExpress: { express_type: 'express' },
      }),
    after() {},
  },
  {
    text: $t({ defaultMessage: '发货' }),
    isOffered: ({ order }) => is.isForRider(order) && !is.awaitsWeighing(order) && mayHandOver(),
    checks: [
      check.isOurDelivery,
      tells(
        'isAutoCallInfo',
        ({ order }) => !!order.auto_call,
        () => $t({ defaultMessage: '当前门店已开启配送单自动呼叫骑手，手动发货后将不会触发自动呼叫功能' }),
      ),
    ],
    act: ({ order }) => navigate('zorvane/zorvane-mall-order/ship-order', { saleOrderDetail: order }),
    after() {},
  },
  settlement(is.isForRider, check.isOurDelivery),
  {
    text: $t({ defaultMessage: '取消订单' }),
    undoes: true,
    isOffered: ({ order }) => is.isUnpaid(order) && mayCancel(),
    checks: [
      () =>
        confirm($t({ defaultMessage: '请确认是否取消订单?' }), {
          title: $t({ defaultMessage: '取消订单' }),
          cancel: leaveIt(),
        }),
      check.readsAgain,
    ],
    act: ({ order: { id } }) => handOver.cancelSaleOrder({ id }),
  },
  arrival(
    'DELIVERY',
    check.isOurDelivery,
    () => $t({ defaultMessage: '请确认当前商品是否已送达用户？' }),
    handOver.verifySaleOrder,
  ),
  arrival(
    'EXPRESS',
    check.isOurParcel,
    () => $t({ defaultMessage: '请确认是否确认送达？' }),
    handOver.confirmSaleOrderArrived,
  ),
  {
    text: $t({ defaultMessage: '延长收货' }),
    isOffered: ({ order }) => is.isShippedBy('EXPRESS')(order) && mayHandOver(),
    checks: [
      asksText(
        () => $t({ defaultMessage: '延长天数' }),
        () => ({
          defaultValue: '5',
          placeholder: $t({ defaultMessage: '延长时间为1~10天' }),
          keyboardType: 'numeric',
          refuse: (text) =>
            /^\d+(\.\d+)?$/.test(text) && Number(text) >= 1 && Number(text) <= 10
              ? undefined
              : $t({ defaultMessage: '延长时间只能选择1~10天' }),
        }),
      ),
    ],
    act: ({ order: { id }, answer }) => handOver.extendSaleOrderComplete({ id, days: Number(answer) }),
    // The order doesn't show the extension.
    after: () => void Toast.success($t({ defaultMessage: '操作成功' }), 2),
  },
];
