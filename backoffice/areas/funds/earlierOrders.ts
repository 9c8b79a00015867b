import { DAY, stamp } from '../../clock';
import { partiesOf } from '../../payers';
import type { World } from '../../world';

/**
 * Adds the payment orders for what clients have ordered before the start: open ones of today, and paid ones. This happens
 * when the orders of clients are first read, so `world.documents('wholesale')` comes before a look at all payments.
 */
export function askForEarlier({ payments, documents, clock }: World): void {
  const asked = { orderState: 3, orderSettlementState: '1,2', limit: 1000 };
  for (const order of documents('wholesale').find(asked)) {
    const { orderFid, orderTotalMoney, orderAuditTime, orderSettlementState } = order;
    const isPaid = orderSettlementState === 2;
    // An unpaid order is only open for a day.
    const made = isPaid ? orderAuditTime : stamp(clock() - (clock() - new Date(orderAuditTime).getTime()) / 40);
    payments.addEarlier({
      // Numbered like the orders, below what is asked for from now on.
      id: `FK19${orderFid.slice(-4)}`,
      ...partiesOf(order),
      ref_bill_no: orderFid,
      quick_order_type: '批发订单',
      total_amount: orderTotalMoney,
      confirmed_total_amount: orderTotalMoney,
      create_at: made,
      date: made.slice(0, 10),
      deadline: stamp(new Date(made).getTime() + DAY),
      ...(isPaid && {
        state: 'AUDITED',
        pay_type: 'ALL_PAY',
        pay_state: 'SUCCESS',
        original_total_amount: orderTotalMoney,
        audit_at: made,
      }),
    });
  }
}
