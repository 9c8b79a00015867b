import type { ZorvaneSaleOrderDetail } from '#/trade/mall/saleOrder/zorvaneOrderService';
import { area, finds, MALL_PAGE, needs, Refusal, takes } from '../area';
import type { MallOrder, StoredRefund } from '../seed/mallOrders';
import { LINE_STATE, numberAt, stateFields, sumOf } from '../seed/mallOrders';
import type { World } from '../world';
import { isWithin, mallBasics, mallPage } from './mall';
import { isAwaited, orderIn, ownOrders } from './mallOrders';

const AWAITS_AUDIT = 'RefundAuditState.UNDONE';

const refundsIn = (orders: MallOrder[]) =>
  orders.flatMap((order) => order.refunds.map((refund) => ({ order, refund })));

function refundIn(world: World, id: unknown) {
  const found = refundsIn(world.mallOrders).find(({ refund }) => refund.refund_id === String(id));
  if (!found) throw new Refusal('退款单不存在');
  return found;
}

const lineOf = ({ sale_order_detail_dtos }: MallOrder, num: number) =>
  sale_order_detail_dtos.find(({ detail_num }) => detail_num === num)!;

/** Returns a refund in the form that the app reads. */
const shown = ({ order, refund: { lines, reason: _, ...refund } }: { order: MallOrder; refund: StoredRefund }) => ({
  ...refund,
  state: refund.refund_state === 'REFUNDING' ? AWAITS_AUDIT : `RefundState.${refund.refund_state}`,
  branch_name: order.branch_name,
  pick_branch_id: order.pick_branch_id,
  pick_branch_name: order.pick_branch_name,
  member_name: order.member_name,
  member_phone: order.member_phone,
  money: sumOf(lines.map(({ money }) => money)),
  images: lines.map(({ detail_num }) => {
    const { image, product_id } = lineOf(order, detail_num);
    return { url: image?.url, product_id };
  }),
  refund_order_details: lines.map(({ detail_num, amount, money }) => {
    const line = lineOf(order, detail_num);
    return {
      product_name: line.product_name,
      variant: line.variant,
      sale_amount: line.amount,
      sale_money: line.money,
      amount,
      money,
    };
  }),
});

/** Returns what the buyer has paid for a line, with the settled difference in weight. */
const paidFor = ({ weight_diff_pay_state }: MallOrder, { money, weight_diff_money }: ZorvaneSaleOrderDetail): number =>
  sumOf([money, weight_diff_pay_state === 'in_progress' ? 0 : weight_diff_money]);

/** Removes the refunded goods from the order. It goes on when nothing is left to hand over. */
function carryOut(order: MallOrder, { lines }: StoredRefund): void {
  for (const { detail_num, amount, money } of lines) {
    const line = lineOf(order, detail_num);
    line.refund_amount = (line.refund_amount ?? 0) + amount;
    line.refund_money = sumOf([line.refund_money, money]);
    line.item_state_desc = line.refund_amount >= line.amount ? '已退款' : '已部分退款';
  }
  const rest = order.sale_order_detail_dtos.filter(({ item_state_desc }) => item_state_desc !== '已退款');
  const isToHandOver = order.sale_order_state !== 'PAID' || rest.some(isAwaited);
  if (rest.length && isToHandOver) return;
  const isOnItsWay = rest.some(({ item_state_desc }) => item_state_desc === '已发货');
  Object.assign(order, stateFields(isOnItsWay ? 'SHIPPED' : 'COMPLETE', order.pick_type));
}

const decide = (refund_state: string, then: (order: MallOrder, refund: StoredRefund) => void) =>
  function audit(world: World, id: unknown): void {
    const { order, refund } = refundIn(world, id);
    if (refund.refund_state !== 'REFUNDING') throw new Refusal('退款单状态已改变，请刷新后重试');
    refund.refund_state = refund_state;
    then(order, refund);
  };
const approve = decide('REFUNDED', carryOut);
const reject = decide('REJECTED', (order, { lines }) => {
  for (const { detail_num } of lines)
    lineOf(order, detail_num).item_state_desc = LINE_STATE[order.sale_order_state ?? ''] ?? '待提货';
});

export const mallRefunds = area({
  prefix: mallBasics.prefix,
  payload: 'result',
  calls: {
    'POST refundorder.page': takes(
      ['pick_branch_ids', 'start_at', 'refund_states', 'id_or_phone', ...MALL_PAGE],
      ({ body, account }, world) => {
        const { pick_branch_ids = [], start_at, refund_states = [], id_or_phone } = body;
        const rows = refundsIn(ownOrders(account, world)).filter(
          ({ order, refund }) =>
            (!pick_branch_ids.length || pick_branch_ids.includes(order.pick_branch_id)) &&
            (!refund_states.length || refund_states.includes(refund.refund_state)) &&
            finds(id_or_phone, [refund.refund_id, order.id, order.member_phone]) &&
            isWithin(start_at, refund.start_at),
        );
        return mallPage(rows, body, shown);
      },
    ),
    'GET refundorder.read': takes(['id'], ({ query }, world) => shown(refundIn(world, query.id))),
    'POST refundorder.approve': needs(
      '退货订单-审核',
      takes(['id'], ({ body }, world) => approve(world, body.id)),
      'mallRights',
    ),
    'POST refundorder.reject': needs(
      '退货订单-审核',
      takes(['id', 'reject_reason'], ({ body }, world) => reject(world, body.id)),
      'mallRights',
    ),
    // A refund by a store needs no audit. Each call refunds again, as far as something is left.
    'POST refundorder.create': needs(
      '退货订单-审核',
      takes(['order_id', 'branch_id', 'reason', 'refund_type', 'refund_order_detail_saves'], ({ body }, world) => {
        const order = orderIn(world, body.order_id);
        const asked: { order_detail_num: number; amount: number; money?: number }[] = body.refund_order_detail_saves;
        const lines = asked.map(({ order_detail_num: detail_num, amount, money }) => {
          const line = lineOf(order, detail_num);
          const paid = paidFor(order, line);
          const share = money ?? sumOf([(paid / line.amount) * amount]);
          if (line.refund_amount! + amount > line.amount) throw new Refusal('可退数量不足');
          if (sumOf([line.refund_money, share]) > paid) throw new Refusal('可退金额不足');
          return { detail_num, amount, money: share };
        });
        const refund = {
          refund_id: `RW${numberAt(world.clock(), world.issue())}`,
          refund_state: 'REFUNDED',
          refund_type: body.refund_type,
          reason: body.reason,
          start_at: world.time(),
          lines,
        };
        order.refunds.push(refund);
        carryOut(order, refund);
      }),
      'mallRights',
    ),
  },
});
