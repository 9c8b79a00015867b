import { deliveriesByBranch } from '#/screens/report/pur-fre-count-report/deliveries';
import { bindPlainSession } from '#test/wire';

const row = (branchNum: number, orderFid: string, totalMoney: number | null) => ({
  branchNum,
  orderFid,
  branchName: `${branchNum}号`,
  totalMoney,
});

test('branches stand in the order of their numbers, each with the shares of its own deliveries', () => {
  bindPlainSession();
  expect(deliveriesByBranch([row(12, 'a', 0), row(3, 'b', 1000), row(12, 'c', null), row(3, 'd', 3000)])).toEqual([
    {
      branchNum: 3,
      name: '3号',
      orders: [
        { orderFid: 'b', money: '1,000.00', share: '25.00%' },
        { orderFid: 'd', money: '3,000.00', share: '75.00%' },
      ],
      total: '4,000.00',
    },
    expect.objectContaining({
      branchNum: 12,
      orders: [expect.objectContaining({ share: '--%' }), expect.objectContaining({ orderFid: 'c', share: '--%' })],
      total: '0.00',
    }),
  ]);
});
