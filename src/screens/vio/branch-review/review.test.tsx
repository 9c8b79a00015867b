import { screen, waitFor } from '@testing-library/react';
import { speak } from '#/devices/sound/speak';
import { branchReviewSlice } from '#/trade/transfer/in/transferConfirm';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, press, pressButton, scanCode } from '#test/hands';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/sound/speak', () => ({ speak: jest.fn(), lacksVoice: async () => false }));

const LIST = 'vio/branch-review/orders';
const ORDER = 'vio/branch-review/order';
const shop = { branchNum: 11, branchRdc: false, branchRegionNum: 0, privileges: ['调入价查看'] };

function office() {
  const backOffice = createBackOffice();
  const orders = backOffice.world.documents('transferIn');
  const [order] = orders.find({ branchNum: 11, orderState: 2 });
  const details: Fields[] = orders.read(order!.orderFid).details.slice(0, 1);
  orders.move(order!.orderFid, 'audited', 'audited', { details: details.map((line) => ({ ...line, itemUseQty: 2 })) });
  return {
    backOffice,
    orderFid: order!.orderFid as string,
    line: details[0]!,
    read: () => orders.read(order!.orderFid),
  };
}

async function showMonth() {
  await pressButton('筛选');
  await press('最近一月');
  await press('确定');
}

test('each scan is counted and said aloud, and the counts lie on the order', async () => {
  const { backOffice, orderFid, line, read } = office();
  const { store } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop });
  await showMonth();
  await press(orderFid);
  await arriveAt(ORDER);
  for (const shown of [/^1\/2/, /^2\/2/]) {
    await scanCode(line.itemBarcode);
    await screen.findByText(shown);
  }
  await scanCode(line.itemBarcode);
  await answer('复核数量不允许超过调入数量');
  expect((speak as jest.Mock).mock.calls.flat()).toEqual([
    `${line.itemName}复核1${line.itemUseUnit}`,
    `${line.itemName}复核2${line.itemUseUnit}，复核完成`,
  ]);
  await press('保存');
  await answer('确认保存?');
  await arriveAt('common/result');
  expect(read()).toMatchObject({ inOrderCheckState: '已复核', details: [{ checkUseQty: 2 }] });
  expect(store.getState().branchReview.storage).toBe(false);
});

test('counts that were not saved are on the device, and the list leads back to them', async () => {
  const { backOffice, orderFid, line } = office();
  const first = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop });
  await showMonth();
  await press(orderFid);
  await arriveAt(ORDER);
  await scanCode(line.itemBarcode);
  await screen.findByText(/^1\/2/);
  const { branchReview } = first.store.getState();
  const stored = branchReviewSlice.conversion!.read(
    JSON.parse(JSON.stringify(branchReviewSlice.conversion!.write(branchReview as never))),
  );
  first.unmount();

  const state = { branchReview: stored };
  const { store } = await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop, state });
  await press('未完成单据');
  await arriveAt(ORDER);
  await pressButton('返回');
  // The order itself also opens the review.
  await showMonth();
  await press(orderFid);
  await arriveAt(ORDER);
  expect(store.getState().branchReview.items).toMatchObject([{ checkUseQty: 1 }]);
  await press('保存');
  await answer(/是否确认保存/);
  await arriveAt('common/result');
});

test('what another phone has counted since the order was opened is seen before it is saved, and stays', async () => {
  const { backOffice, orderFid, line, read } = office();
  const orders = backOffice.world.documents('transferIn');
  const other = {
    ...line,
    itemNum: 900,
    itemName: '柚子',
    itemBarcode: '900',
    itemBarcodes: '900',
    orderDetailNum: 900,
  };
  const store = (checkUseQty?: number, first: object = {}) =>
    orders.move(orderFid, 'audited', 'audited', {
      details: [
        { ...line, ...first },
        { ...other, checkUseQty },
      ].map((each) => ({ ...each, itemUseQty: 2 })),
    });
  store();
  await renderApp(LIST, { below: ['dealer/home'], backOffice, user: shop });
  await showMonth();
  await press(orderFid);
  await arriveAt(ORDER);
  await scanCode(line.itemBarcode);
  await screen.findByText(/^1\/2/);
  store(2);
  await press('保存');
  await answer('单据已在别处修改，请核对后再提交');
  // The question also names the lines that were counted here.
  store(2, { checkUseQty: 2 });
  await press('保存');
  await answer(/：现为[^，]*2[^，]*，保留您的修改则为[^，]*1/);
  await press('保存');
  await answer('当前存在未复核完成的商品，是否确认保存?');
  await arriveAt('common/result');
  expect(read().details).toMatchObject([{ checkUseQty: 1 }, { checkUseQty: 2 }]);
});

test('several people count shares of one order, which can then only be looked at as a whole', async () => {
  const { backOffice, orderFid, line, read } = office();
  await renderApp('vio/branch-review/select-orders', {
    below: ['dealer/home'],
    backOffice,
    user: shop,
    params: { date: 3 },
  });
  await press(orderFid);
  await arriveAt(ORDER);
  await scanCode(line.itemBarcode);
  await screen.findByText(/^1\/2/);
  // A share without a reply isn't counted twice.
  backOffice.faults.push({ path: 'saveOrUpdateCheckOrder', drop: 'reply', times: 1 });
  await press('保存');
  await answer('当前存在未复核完成的商品，是否确认保存?');
  await answer(/网络连接异常/);
  await press('保存');
  await arriveAt('common/result');
  expect(read()).toMatchObject({ inOrderCheckState: '部分复核', checkOrderFids: [expect.stringMatching(/./)] });

  await press('继续复核');
  await arriveAt(LIST);
  await showMonth();
  await press(orderFid);
  await arriveAt(ORDER);
  await scanCode(line.itemBarcode);
  await answer('该调入单关联了多人复核，请操作多人复核。');
  await waitFor(() => expect(screen.queryByText('保存')).toBeNull());
});

test('a fully counted line that is searched for stands first, where it can be corrected', async () => {
  const details = ['苹果', '柚子'].map((itemName, i) => ({ itemNum: i, itemName, itemUseQty: 2, checkUseQty: 2 }));
  const { reducer, actions } = branchReviewSlice;
  const branchReview = reducer(undefined, actions.setState({ orders: [{ orderFid: 'MI1', details }] as never }));
  await renderApp(ORDER, { user: shop, state: { branchReview } });
  await press('搜索');
  await press('商品名称：柚子');
  await answer('复核数量不允许超过调入数量');
  await screen.findByRole('tab', { name: /已复核/, selected: true });
  expect(screen.getAllByRole('checkbox').map((box) => box.getAttribute('aria-label'))).toEqual(['柚子', '苹果']);
});
