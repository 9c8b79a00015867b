import { getRequestOrders } from '#/trade/requisition/requestOrderService';
import { openBackOffice } from '#test/tradeOffice';

test('a requisition is listed as unpaid until its payment order is paid', async () => {
  const { world } = openBackOffice();
  const listed = async (settlementState: number) => {
    const { requestOrders } = await getRequestOrders('2,11,12,21', { settlementState, offset: 0, limit: 1000 });
    return requestOrders.map(({ orderFid }) => orderFid);
  };
  const [ref_bill_no] = await listed(1);
  const { id } = world.payments.raise({
    ref_bill_no,
    quick_order_type: '要货单',
    total_amount: 900,
    pay_log_amount: 99.5,
  });
  expect(await listed(2)).toEqual([]);
  world.payments.arrive(id);
  expect(await listed(2)).toEqual([ref_bill_no]);
  expect(await listed(1)).not.toContain(ref_bill_no);
  const { requestOrders } = await getRequestOrders('2,11,12,21', { settlementState: 2, offset: 0, limit: 1 });
  expect(requestOrders).toMatchObject([{ requestOrderFundPayMoney: 99.5, requestOrderFundBalanceDeduct: 800.5 }]);
});
