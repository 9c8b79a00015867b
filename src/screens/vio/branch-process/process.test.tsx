import { act, screen, waitFor } from '@testing-library/react';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { emptyProcess } from '#/trade/production/receipt/branchProcess';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const RIGHTS = ['生产入库单编辑', '生产入库单审核', '生产入库单删除'];
const begun = { ...emptyProcess, branchNum: 11, branchName: '人民路店', storehouseNum: 1101, orderDate: '2026-12-20' };

test('made goods are scanned, counted, taken in, and the line that stands is opened again', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(({ itemManufactureFlag }) => itemManufactureFlag)!;
  const { store } = await renderApp('vio/branch-process/goods', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: RIGHTS },
    state: { branchProcess: { order: begun } },
  });
  await screen.findByText('清单');
  const scan = () => act(async () => deviceEvents.emit('onScanSuccess', goods.itemBarcode!));
  await scan();
  await arriveAt('vio/branch-process/detail');
  await press('确定');
  await answer('请填写正确数量');
  await user.type(await screen.findByLabelText(/^数量/), '3');
  await press('确定');
  await arriveAt('vio/branch-process/goods');
  const details = () => store.getState().branchProcess.order.details;
  await waitFor(() => expect(details()).toMatchObject([{ itemNum: goods.itemNum, itemUseQty: 3 }]));

  await press(goods.itemName);
  await arriveAt('vio/branch-process/detail');
  expect(Number((await screen.findByLabelText<HTMLInputElement>(/^数量/)).value)).toBe(3);
  await pressButton('返回');

  await press('清单');
  backOffice.faults.push({ path: 'processingInOrder/check', reply: { code: 0, content: '库存成本为0' }, times: 1 });
  await press('审核');
  await answer('请确认是否审核单据?');
  await answer('库存成本为0');
  await arriveAt('common/result');
  await screen.findByText(/^门店加工单\S+ 已审核$/);
  expect(details()).toEqual([]);
});

test('an order of somebody who may only look at it stays as it is', async () => {
  const backOffice = createBackOffice();
  const documents = backOffice.world.documents('branchProcess');
  const [{ orderFid }] = documents.find({ limit: 1 }) as [{ orderFid: string }];
  const itemMemo = '少了两斤，请仓库收货时重新称重，并且把差额写在单据备注里面';
  documents.note(orderFid, {
    details: documents.read(orderFid).details.map((line: object) => ({ ...line, itemMemo })),
  });
  await renderApp('vio/branch-process/orders', { below: ['dealer/home'], backOffice, user: { privileges: [] } });
  expect(screen.queryByText('新增加工入库')).toBeNull();
  await user.click(await screen.findByText(orderFid));
  await arriveAt('vio/branch-process/order');
  expect(screen.queryByText('审核')).toBeNull();
  expect(screen.queryByLabelText('增加')).toBeNull();
  await user.click((await screen.findAllByText(/^规格：/))[0]!);
  await arriveAt('vio/branch-process/detail');
  // An input field would cut off the text.
  await screen.findByText(itemMemo);
  expect(screen.queryByText('确定')).toBeNull();
});
