import { approveAndProcess, getTransferApplication } from '#/trade/transfer/application/innerOrderService';
import { openBackOffice } from '#test/tradeOffice';
import { complete } from './documentFields';

const [SHOP, MAIN, RETURNED] = ['111/1001', '21/1001', '23/1001'];

test.each([
  ['退货申请', 2, [-24, 0, 24], '全部调入'],
  ['直调申请', 12, [-24, 0, 0], '待处理'],
])('the goods of an agreed %s leave the shop', async (orderType, outBranchNum, moved, outOrderInState) => {
  const { world } = openBackOffice();
  const stock = () => [SHOP, MAIN, RETURNED].map((place) => world.stock.get(place!) ?? 0);
  const before = stock();
  const line = { itemNum: 1001, itemUseUnit: '箱', itemUseRate: 12, itemUseQty: 3, itemQty: 36, itemUsePrice: 60 };
  const fields = { branchNum: 11, storehouseNum: 111, outBranchNum, orderType, details: [line] };
  const { orderFid } = world
    .documents('innerApply')
    .save(complete(fields, world), { creator: '小林', auditor: '小林' });

  const application = await getTransferApplication({ orderFid });
  // One box less than the shop asks for.
  application.innerOrderDetails[0]!.innerOrderDetailAuditQty = 24;
  await approveAndProcess(application, 23);
  expect(stock().map((there, i) => there - before[i]!)).toEqual(moved);
  expect(world.documents('transferOut').all().at(-1)).toMatchObject({
    outBranchNum: 11,
    branchNum: outBranchNum,
    outOrderInState,
    orderTotalMoney: 120,
  });
});
