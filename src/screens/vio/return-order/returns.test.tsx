import { act, screen, waitFor, within } from '@testing-library/react';
import { noteTry } from '#/documents/lostReply';
import { unbroken } from '#/services/documents/quantityText';
import { navigate } from '#/services/navigation/rootNavigation';
import { LICENSE_SUPERMARKET } from '#/services/platform/appConstants';
import { emptyReturn, type ReturnOrderLine } from '#/trade/purchase/return/purchaseReturn';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, pressButton, scanCode, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const seller = { branchNum: 11, branchName: '人民路店', branchRdc: false, privileges: ['退货单价查看', '退货单审核'] };
const branchs = [{ branchNum: 11, branchName: '人民路店' }] as never;

const saves = ({ requests }: BackOffice) =>
  requests.filter(({ path }) => /returnOrder\/(audit|saveOrUpdate)$/.test(path)).map(({ body }) => body as Fields);

/** Returns a shop's application with goods of two suppliers. */
const applicationOf = ({ world }: BackOffice): string => {
  const applications = world.documents('innerApply');
  const rows = applications.find({ limit: 1000 }).filter(({ orderType }) => orderType === '退货申请');
  return rows.map(({ orderFid }) => applications.read(orderFid)).find(({ details }) => details.length > 1)!.orderFid;
};

test('an application goes back to each supplier once, also when a save fails halfway and the user leaves', async () => {
  const backOffice = createBackOffice();
  const orderFid = applicationOf(backOffice);
  await renderApp('vio/return-order/internal-apply-back', {
    below: ['dealer/home'],
    backOffice,
    user: { ...seller, branchs },
    params: { orderFid },
  });
  await screen.findByText('晨光乳业');
  await screen.findByText('福满食品');
  await user.click((await screen.findAllByText(/^规格：/))[0]!);
  await arriveAt('vio/return-order/internal-apply-back-detail');
  await user.type(await screen.findByLabelText(/^退货数量/), '1');
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await arriveAt('vio/return-order/internal-apply-back');
  // The first return is saved slowly, the second one is refused.
  const next = { path: 'returnOrder/audit', times: 1 };
  backOffice.faults.push({ ...next, delay: 10 }, { ...next, reply: { code: 1, msg: '仓库正在盘点' } });
  await press('提交');
  await answer('提交后将生成2张退货单');
  await answer('仓库正在盘点');
  await screen.findByText(/^已提交：PR/);
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await arriveAt('dealer/home');
  // Three days later other documents were saved without a reply.
  act(() => noteTry('other', { at: Date.now() + 3 * 86_400_000 }));
  act(() => navigate('vio/return-order/internal-apply-back', { orderFid }));
  await screen.findByText(/^已提交：PR/);
  await press('提交');
  await answer('提交后将生成1张退货单');
  await arriveAt('common/result');
  expect(saves(backOffice).map(({ supplierNum }) => supplierNum)).toEqual([105, 106, 106]);
});

const milk: ReturnOrderLine = {
  orderDetailNum: 1,
  itemNum: 1001,
  itemCode: '1001',
  itemName: '纯牛奶',
  itemUnit: '盒',
  itemUseUnit: '盒',
  itemUseRate: 1,
  itemQty: 2,
  itemUseQty: 2,
  itemPrice: 3,
  itemUsePrice: 3,
};
const begun = { ...emptyReturn, branchNum: 11, storehouseNum: 111, supplierNum: 105, details: [milk] };

test('a saved return is corrected and audited once no colleague holds it, and leaves the unfinished one alone', async () => {
  const backOffice = createBackOffice();
  const returns = backOffice.world.documents('return');
  const { orderFid } = returns.save(
    { branchNum: 11, storehouseNum: 111, supplierNum: 105, details: [{ ...milk, ...goodsOf(backOffice) }] },
    {},
  );
  const { store } = await renderApp('vio/return-order/list', {
    below: ['dealer/home'],
    backOffice,
    user: { ...seller, branchs },
    state: { purchaseBack: { order: begun } },
  });
  backOffice.world.locks.set(`退货单/${orderFid}`, '小王');
  await press(orderFid);
  await answer(`用户小王正在操作单据'${orderFid}'`);
  expect(shownRoute()).toBe('vio/return-order/list');
  backOffice.world.locks.clear();
  await press(orderFid);
  await arriveAt('vio/return-order/order');
  await press(goodsOf(backOffice).itemName);
  await arriveAt('vio/return-order/edit');
  const quantity = await screen.findByLabelText('退货数量');
  await user.clear(quantity);
  await press('确定');
  await answer('基本数量不可以为0');
  await user.type(quantity, '7');
  await press('确定');
  await arriveAt('vio/return-order/order');
  await press('审核');
  await answer('请确认是否审核采购退货单?');
  await arriveAt('common/result');
  expect(returns.read(orderFid)).toMatchObject({ orderState: 2, details: [{ itemUseQty: 7 }] });
  await waitFor(() => expect(store.getState().lockOrder.locks.size).toBe(0));
  expect(store.getState().purchaseBack.order.details).toMatchObject([{ itemName: '纯牛奶' }]);
});

test('the last question says what goes back, and that it is more than had come or is there', async () => {
  const backOffice = createBackOffice();
  const goods = goodsOf(backOffice);
  const place = { branchNum: 11, storehouseNum: 111, supplierNum: 105 };
  const { orderFid } = backOffice.world.documents('receive').save({ ...place, details: [{ ...milk, ...goods }] }, {});
  backOffice.world.stock.set(`111/${goods.itemNum}`, 5);
  const line = { ...milk, ...goods, itemQty: 30, itemUseQty: 30, itemMoney: 90, confirmed: true };
  await renderApp('vio/return-order/select-order', {
    below: ['dealer/home'],
    backOffice,
    user: { ...seller, branchs, privileges: [...seller.privileges, '库存查询'] },
    state: { purchaseBack: { order: { ...begun, receiveOrderFid: orderFid, details: [line] } } },
  });
  await press('审核');
  await screen.findByText(`品项：1，数量：${unbroken('30盒')}`);
  await screen.findByText('合计：¥90.00');
  screen.getByText(`超过原单数量：${goods.itemName}${unbroken('(30/2盒)')}`);
  screen.getByText(`超过库存：${goods.itemName}${unbroken('(30/5盒)')}`);
  await answer('请确认是否审核采购退货单?', '取消');
  expect(saves(backOffice)).toEqual([]);
});

const goodsOf = ({ world }: BackOffice) => {
  const { itemNum, itemName, itemUnit } = world.goods.find((goods) => goods.itemName === '纯牛奶200ml')!;
  return { itemNum, itemName, itemUnit };
};

test('goods whose price is shown for another unit name the unit that goes back', async () => {
  const backOffice = createBackOffice();
  const line = { ...milk, ...goodsOf(backOffice), itemUseQty: 2 };
  await renderApp('vio/return-order/search', {
    backOffice,
    user: { ...seller, branchs },
    state: { purchaseBack: { order: { ...begun, details: [line] } } },
  });
  await user.type(await screen.findByPlaceholderText(/^输入商品名称/), line.itemName);
  await screen.findByText('/箱');
  screen.getByText('2盒');
});

test('without the rights nobody sees a price or audits; odd prices are asked about', async () => {
  const backOffice = createBackOffice();
  await renderApp('vio/return-order/order', {
    below: ['dealer/home'],
    backOffice,
    user: { ...seller, branchs, privileges: [] },
    state: { purchaseBack: { order: begun } },
  });
  await screen.findByText('纯牛奶');
  expect(screen.queryByText('审核')).toBeNull();
  expect(screen.queryByText(/¥[36]/)).toBeNull();
  backOffice.faults.push({
    path: 'returnOrder/checkOrder',
    reply: { code: 0, content: { receiveOrderCheckItems: [{ itemName: '纯牛奶' }] } },
    times: 1,
  });
  await press('保存');
  await screen.findByText('商品退货单价高于约定价格，请确认是否继续');
  await pressButton('取消');
  expect(saves(backOffice)).toEqual([]);
  await press('保存');
  await answer('请确认是否保存采购退货单?');
  await arriveAt('common/result');
  expect(saves(backOffice)).toMatchObject([{ orderAuditor: '', details: [{ itemPrice: 3 }] }]);
});

test('each scan on a handheld adds one, and goods without their lot are only shown', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('vio/return-order/scan-result', {
    backOffice,
    user: { ...seller, branchs },
    state: { purchaseBack: { order: { ...begun, details: [] } } },
  });
  const details = () => store.getState().purchaseBack.order.details;
  const code = async (barcode: string) => {
    await pressButton(/^条码/);
    const field = await screen.findByRole('textbox', { name: '输入条码' });
    await user.clear(field);
    await user.type(field, barcode);
    await press('确定');
  };
  const { itemBarcode } = backOffice.world.goods.find((goods) => goods.itemName === '纯牛奶200ml')!;
  for (const itemUseQty of [1, 2]) {
    await code(itemBarcode!.split(',')[0]!);
    await waitFor(() => expect(details()).toMatchObject([{ itemUseQty }]));
  }
  const byLot = backOffice.world.goods.find(({ itemCostMode }) => itemCostMode === '手工指定')!;
  await code(byLot.itemBarcode!.split(',')[0]!);
  await screen.findByRole('dialog', { name: '选择批次' });
  await press('取消');
  await screen.findByText(byLot.itemName);
  expect(details()).toHaveLength(1);
  // Another quantity asks for the lot again.
  await pressButton(/^退货数量/);
  const quantity = await screen.findByRole('textbox', { name: '输入数量' });
  await user.clear(quantity);
  await user.type(quantity, '3');
  await press('确定');
  const sheet = await screen.findByRole('dialog', { name: '选择批次' });
  expect(details()).toHaveLength(1);
  await user.click(within(sheet).getAllByText(/^\d{8}$/)[0]!);
  await waitFor(() => expect(details()).toMatchObject([{}, { itemUseQty: 3, itemLotNumber: expect.any(String) }]));
});

test('each scan counts one of a lot that is counted in kilograms, also the first', async () => {
  const backOffice = createBackOffice();
  const { goods, lots } = backOffice.world;
  const lot = lots.find(({ lotAmount, storehouseNum }) => lotAmount > 0 && storehouseNum === begun.storehouseNum)!;
  const { itemBarcode, itemUnit } = goods.find(({ itemNum }) => itemNum === lot.itemNum)!;
  Object.assign(lot, { lotUseUnit: itemUnit, lotRate: 1 });
  const { store } = await renderApp('vio/return-order/scan-result', {
    backOffice,
    user: { ...seller, branchs },
    state: { purchaseBack: { order: { ...begun, details: [] } } },
  });
  await screen.findByText('退货数量：');
  const details = () => store.getState().purchaseBack.order.details;
  await scanCode(itemBarcode!.split(',')[0]!);
  await press(lot.lotNumber);
  await waitFor(() => expect(details()).toMatchObject([{ itemUseUnit: itemUnit, itemUseQty: 1 }]));
  await scanCode(itemBarcode!.split(',')[0]!);
  await waitFor(() => expect(details()).toMatchObject([{ itemUseUnit: itemUnit, itemUseQty: 2 }]));
});

test('scanned goods can go back to the unit and the rate of their lot', async () => {
  const backOffice = createBackOffice();
  const { goods, lots } = backOffice.world;
  const lot = lots.find(({ lotAmount, storehouseNum }) => lotAmount > 0 && storehouseNum === begun.storehouseNum)!;
  const { itemNum, lotNumber, lotUseUnit } = Object.assign(lot, { lotRate: 17 });
  const { itemBarcode, itemUnit } = goods.find((each) => each.itemNum === itemNum)!;
  const { store } = await renderApp('vio/return-order/scan-result', {
    backOffice,
    user: { ...seller, branchs },
    state: { purchaseBack: { order: { ...begun, details: [] } } },
  });
  await screen.findByText('退货数量：');
  await scanCode(itemBarcode!.split(',')[0]!);
  await press(lotNumber);
  const choose = async (from: string, to: string, itemQty: number) => {
    await user.click((await screen.findAllByText(from))[0]!);
    await press(to);
    await press('确定');
    await waitFor(() => expect(screen.queryByText('确定')).toBeNull());
    expect(store.getState().purchaseBack.order.details).toMatchObject([{ itemUseQty: 1, itemQty }]);
  };
  await choose(lotUseUnit, itemUnit, 1);
  await choose(itemUnit, lotUseUnit, 17);
});

test('a grade that the search has returned as a product of its own shows its own retail price, also beside boxes', async () => {
  await renderApp('vio/return-order/edit', {
    user: { ...seller, branchProduct: LICENSE_SUPERMARKET },
    params: {
      doc: undefined,
      item: { ...milk, itemGradeNum: 7, itemUseUnit: '箱', itemUseRate: 12 },
      goods: { ...milk, itemGradeNum: 7, itemGradeRate: 1, itemGradeRegularPrice: 9.9 },
    },
  });
  await screen.findByText('门店零售价：¥9.90/盒');
});
