import { screen, waitFor } from '@testing-library/react';
import { receiveTaskdetailappend } from '#/trade/warehouse/directReceipt/receiveTaskService';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const centre = { branchNum: 2, branchName: '城南配送中心', appUserDepartment: '' };
const lists = ({ requests }: ReturnType<typeof createBackOffice>) =>
  requests.filter(({ path }) => path.endsWith('receiveTask/list')).map(({ body }) => body);

test('a scan finds the goods, and a delivery whose reply was lost counts once', async () => {
  const backOffice = createBackOffice();
  await renderApp('wms/direct-receipt/orders', { below: ['dealer/home'], backOffice, user: centre });
  await screen.findByText(/\[1002\]/);
  const { itemBarcode } = backOffice.world.goods[0]!;
  await scanCode(itemBarcode!);
  await waitFor(() => expect(screen.queryByText(/\[1002\]/)).toBeNull());
  expect(lists(backOffice).at(-1)).toMatchObject({ itemBarCode: itemBarcode, departmentNames: [], supplierName: '' });

  // The whole day is completed, even if the list shows a single task.
  await press('收货完成');
  await answer(/^列表只显示了部分任务/, '取消');
  await press(/\[1001\]/);
  await arriveAt('wms/direct-receipt/edit');
  const quantity = screen.getByRole('textbox', { name: '实收量' });
  await waitFor(() => expect(screen.queryByText('请稍等')).toBeNull());
  await user.clear(quantity);
  await press('保存');
  await screen.findByText('实收量不能为空或0');
  await user.type(quantity, '4');
  backOffice.faults.push({ path: 'detail/append', late: 500, times: 1 });
  await press('保存');
  await answer(/可能已提交/);
  // The quantity typed since isn't added to the received one.
  await user.clear(quantity);
  await user.type(quantity, '3');
  await press('保存');
  await answer('上次录入的收货已经保存，如有变化请更正已收');
  // The delivery is saved, and the list no longer filters by the scanned code.
  await arriveAt('wms/direct-receipt/orders');
  expect(backOffice.requests.filter(({ path }) => path.endsWith('detail/append'))).toHaveLength(1);
  await screen.findByRole('button', { name: /^\[1001\].*部分收货/ });
  expect(lists(backOffice).at(-1)).not.toHaveProperty('itemBarCode');

  // The changed quantity corrects the delivery, and isn't a second one.
  await press(/\[1001\]/);
  await press('更正已收');
  const received = screen.getByRole('textbox', { name: '实收量' }) as HTMLInputElement;
  expect(received.value).toBe('4');
  await user.clear(received);
  await user.type(received, '5');
  const weight = screen.getByRole('textbox', { name: '实收重量' });
  await user.clear(weight);
  await user.type(weight, '52');
  backOffice.faults.push({ path: 'detail/update', drop: 'reply', times: 1 });
  await press('保存');
  await answer('网络连接异常，请检查网络');
  // The list can't be renewed at first.
  backOffice.faults.push({ path: 'receiveTask/list', drop: 'reply', times: 1 });
  await press('保存');
  await arriveAt('wms/direct-receipt/orders');
  await screen.findByText('保存成功');
  await press('刷新');
  await screen.findByText('收货量：5');
});

test('a correction replaces only what its user has seen, or sent without a reply', async () => {
  const backOffice = createBackOffice();
  await renderApp('wms/direct-receipt/orders', { below: ['dealer/home'], backOffice, user: centre });
  const type = async (title: string, quantity: string) => {
    const field = screen.getByRole('textbox', { name: title });
    await user.clear(field);
    await user.type(field, quantity);
  };
  const correct = async (weight: string) => {
    await press(/\[1001\]/);
    await press('更正已收');
    await waitFor(() => expect(screen.queryByText('请稍等')).toBeNull());
    await type('实收重量', weight);
  };
  const deliver = (receiveTaskDetailUseQty: number, receiveTaskDetailBaseQty: number) => {
    const line = { receiveTaskFid: 'SR0001', receiveTaskDetailNum: 1 };
    return receiveTaskdetailappend({ ...line, receiveTaskDetailUseQty, receiveTaskDetailBaseQty } as never);
  };
  await deliver(3, 30);
  await press('刷新');
  await screen.findByText('收货量：3');

  // The list still shows 3.
  await deliver(4, 40);
  await correct('29');
  await press('保存');
  await answer('单据已在别处修改，请核对后再提交');
  await screen.findByText('收货量：7');

  await correct('68');
  for (const drop of ['reply', 'request'] as const) {
    backOffice.faults.push({ path: 'detail/update', drop, times: 1 });
    await press('保存');
    await answer('网络连接异常，请检查网络');
    await type('实收重量', '69');
  }
  await press('保存');
  await screen.findByText('保存成功');
  const deliveries = backOffice.world.kept.get('deliveries') as { receiveTaskFid: string }[];
  expect(deliveries.filter(({ receiveTaskFid }) => receiveTaskFid === 'SR0001')).toMatchObject([
    { receiveTaskDetailBaseQty: 69 },
  ]);

  // With a colleague's delivery it is as much as before the correction.
  await deliver(0, 1);
  await correct('68');
  await press('保存');
  await answer('单据已在别处修改，请核对后再提交');
});

test('only direct deliveries are received; a product of several suppliers asks which', async () => {
  const backOffice = createBackOffice();
  backOffice.faults.push({ path: 'getRealBizday', drop: 'request', times: 1 });
  await renderApp('wms/direct-receipt/orders', { below: ['dealer/home'], backOffice, user: centre });
  await answer('网络连接异常，请检查网络');
  await press(/\[1002\]/);
  await arriveAt('wms/direct-receipt/supplier-detail');
  await press('绿源蔬菜基地');
  await arriveAt('wms/direct-receipt/edit');
  await pressButton(/功能/);
  await user.click(await screen.findByRole('menuitem', { name: '收货完成' }));
  await answer('您确定收货已完成吗?');
  await arriveAt('wms/direct-receipt/orders');
  await screen.findByText('操作成功');
  const line = backOffice.requests.find(({ path }) => path.endsWith('single/confirm'))!;
  expect(line.body).toMatchObject({ purchaseTaskDetailNum: 2, receiveTaskDetailNum: 2 });

  await press('收货完成');
  await answer('您确定收货已完成吗?', '取消');
  expect(backOffice.requests.some(({ path }) => path.endsWith('receiveTask/confirm'))).toBe(false);
  const { world } = backOffice;
  const { itemNum, itemPurchaseRate } = world.goods.find(({ itemName }) => itemName === '山竹一级')!;
  const inStock = () => world.stock.get(`21/${itemNum}`)!;
  const before = inStock();
  await press('收货完成');
  await answer('您确定收货已完成吗?');
  await screen.findByText('生成收货任务成功');
  // These have arrived as a whole. Everything is received once.
  expect(inStock()).toBe(before + 22 * itemPurchaseRate!);
  // Each supplier has a receipt of its own. They may be a second apart.
  const receipts = world.documents('receive').find({ limit: 2 });
  expect(receipts.map((receipt) => [receipt.supplierName, receipt.orderStateName]).sort()).toEqual([
    ['山东果品合作社', '审核'],
    ['绿源蔬菜基地', '审核'],
  ]);
  const confirmed = backOffice.requests.find(({ path }) => path.endsWith('receiveTask/confirm'))!;
  expect(confirmed.body).toMatchObject({ dcBranchNum: 2, userNum: expect.any(Number) });
  expect(confirmed.body).not.toHaveProperty('supplierNum');
});
