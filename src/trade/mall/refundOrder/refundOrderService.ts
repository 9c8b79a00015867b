import { holdsSent } from '#/documents/alike';
import { afterLook, once } from '#/documents/takeOnce';
import { type MallPage, type MallPaging, mall } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import { REFUND_ORDERS } from '#/trade/mall/saleOrder/orderRights';
import { readSaleOrderDetail, type ZorvaneSaleOrder } from '#/trade/mall/saleOrder/zorvaneOrderService';

export interface ZorvaneRefundOrderLine {
  product_name?: string;
  /** Takes the place of the name. */
  product_show_name?: string;
  variant?: string;
  /** The bought quantity. */
  sale_amount?: number;
  sale_money?: number;
  /** The refunded quantity. */
  amount?: number;
  money?: number;
}

export interface ZorvaneRefundOrder {
  refund_id: string;
  refund_state: string;
  refund_type?: string;
  /** "RefundAuditState.UNDONE" while the store has yet to decide. */
  state?: string;
  branch_name?: string;
  pick_branch_id?: number;
  pick_branch_name?: string;
  member_name?: string;
  member_phone?: string;
  money?: number;
  /** The refunded delivery fee. */
  transferMoney?: number;
  /** The discount on the order. */
  discount_money?: number;
  start_at?: string;
  images?: { url?: string; product_id?: number }[];
  refund_order_details?: ZorvaneRefundOrderLine[];
}

interface RefundQuery extends MallPaging {
  pick_branch_ids?: number[];
  /** From and to, "YYYY-MM-DD HH:mm:ss". */
  start_at?: [string, string];
  /** An empty list means all. */
  refund_states?: string[];
  id_or_phone?: string;
}
export const getMallOrders = mall.post<MallPage<ZorvaneRefundOrder> | undefined, RefundQuery>('refundorder.page');

const read = mall.get<ZorvaneRefundOrder | undefined, { id: string }>('refundorder.read');
export const readRefundOrderDetail = (id: string) => read({ id });

const hasEnded = (state: string) => async (id: string) => (await readRefundOrderDetail(id))?.refund_state === state;

const approve = mall.post<void, { id: string }>('refundorder.approve', { right: REFUND_ORDERS });
export const approveOrder = once((id: string) => approve({ id }), hasEnded('REFUNDED'));
export const rejectOrder = once(
  mall.post<void, { id: string; reject_reason: string }>('refundorder.reject', { right: REFUND_ORDERS }),
  ({ id }) => hasEnded('REJECTED')(id),
);

/** A refund that a store makes for the buyer. */
export interface ZorvaneRefundApplication {
  order_id: string;
  /** The store of the user. */
  branch_id?: number;
  reason: string;
  refund_type?: string;
  refund_order_detail_saves: {
    product_id: number;
    mix_product_id?: number;
    variant_id: number;
    order_detail_num: number;
    amount: number;
    money?: number;
  }[];
}
interface Refunding {
  application: ZorvaneRefundApplication;
  /** The number of refunds that the order had when the user opened it. */
  known: number;
}
export const refundsOf = ({ sale_order_refunds }: ZorvaneSaleOrder): number => sale_order_refunds?.length ?? 0;

/** The refunds of an order, and the lines of the next one. */
interface SeenRefunds {
  refunds: string[];
  asked: Pick<ZorvaneRefundOrderLine, 'product_name' | 'variant' | 'amount' | 'money'>[];
}
async function lookForRefund({ application, known }: Refunding, before?: SeenRefunds): Promise<SeenRefunds | true> {
  const order = await readSaleOrderDetail(application.order_id);
  const refunds = (order.sale_order_refunds ?? []).map(({ refund_id }) => refund_id);
  if (!before?.refunds) {
    if (refundsOf(order) !== known) throw new Error($t({ defaultMessage: '订单状态已改变' }));
    // Lines of refunds have no numbers, so they are compared by goods.
    const asked = application.refund_order_detail_saves.map(({ order_detail_num, amount, money }) => {
      const line = order.sale_order_detail_dtos?.find(({ detail_num }) => detail_num === order_detail_num);
      return { product_name: line?.product_name, variant: line?.variant, amount, money };
    });
    return { refunds, asked };
  }
  const since = refunds.filter((id) => !before.refunds.includes(id));
  const found = await Promise.all(since.map(readRefundOrderDetail));
  return found.some((refund) => holdsSent(refund?.refund_order_details, before.asked)) || before;
}

const create = mall.post<void, ZorvaneRefundApplication>('refundorder.create', { right: REFUND_ORDERS });
/**
 * Refunds an order. A second try would refund again, so the last one is looked up first, even if other goods are
 * refunded now. A colleague may have refunded the same goods meanwhile.
 */
export const refundOrderCreate = afterLook({
  name: 'mallRefund',
  about: ({ application }) => application.order_id,
  call: ({ application }: Refunding) => create(application),
  look: lookForRefund,
});
