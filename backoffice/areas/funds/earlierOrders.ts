import { DAY, stamp } from '../../clock';
import type { Payer } from '../../seed/payments';
import type { World } from '../../world';

/** Adds the payment orders for what a client has ordered before the start: open ones of today, and paid ones. */
export function raiseEarlier({ clientFids, parties }: Payer, { payments, documents, clock }: World): void {
  if (!clientFids) return;
  const asked = { clientFid: clientFids, orderState: 3, orderSettlementState: '1,2', limit: 1000 };
  const orders = documents('wholesale').find(asked).reverse();
  for (const { orderFid, orderTotalMoney, orderAuditTime, orderSettlementState } of orders) {
    if (payments.orders.some(({ ref_bill_no }) => ref_bill_no === orderFid)) continue;
    const isPaid = orderSettlementState === 2;
    // Older orders were asked for earlier.
    const made = clock() - (clock() - new Date(orderAuditTime).getTime()) / (isPaid ? 3 : 40);
    payments.raise({
      // Numbered like the orders, below what is asked for from now on.
      id: `FK19${orderFid.slice(-4)}`,
      ...parties,
      ref_bill_no: orderFid,
      quick_order_type: '批发订单',
      total_amount: orderTotalMoney,
      confirmed_total_amount: orderTotalMoney,
      create_at: stamp(made),
      date: stamp(made).slice(0, 10),
      deadline: stamp(made + DAY),
      ...(isPaid && {
        state: 'AUDITED',
        pay_type: 'ALL_PAY',
        pay_state: 'SUCCESS',
        original_total_amount: orderTotalMoney,
        audit_at: stamp(made),
      }),
    });
  }
}
