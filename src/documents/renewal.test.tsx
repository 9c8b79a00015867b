import { act, screen, waitFor } from '@testing-library/react';
import { hasUnsavedChanges, openedDocument } from '#/documents/openDocument';
import { unbroken } from '#/services/documents/quantityText';
import { unsavedChangesSlice } from '#/services/session/unsavedChanges';
import { transferOutSlice } from '#/trade/transfer/out/transferOut';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user, visitOtherApp } from '#test/hands';
import { renderApp } from '#test/renderApp';

const KINDS = {
  transferOut: { folder: 'vio/transfer-out-orders', noun: '调出单', branch: { branchNum: 2 }, params: {} },
  adjustment: {
    folder: 'vio/inventory-adjust',
    noun: '调整单',
    branch: { branchNum: 11 },
    params: { filter: { date: 3, state: 1 } },
  },
} as const;

const offered = () => screen.queryAllByRole('button', { name: '保存' }).length;

test.each([
  ['transferOut', false],
  ['adjustment', false],
  ['transferOut', true],
  ['adjustment', true],
] as const)(
  'an opened document of the kind %s that a colleague has audited shows so after a refusal (changed here: %p)',
  async (name, isChanged) => {
    const { folder, noun, branch, params } = KINDS[name];
    const backOffice = createBackOffice();
    const documents = backOffice.world.documents(name);
    const [opened] = documents.find({ orderState: 1, limit: 100 }, (each) =>
      [each.outBranchNum, each.branchNum].includes(branch.branchNum),
    );
    const { orderFid } = opened!;
    await renderApp(`${folder}/orders`, { below: ['dealer/home'], backOffice, user: branch, params });
    await press(orderFid);
    await arriveAt(`${folder}/order`);
    if (isChanged) await user.type(await screen.findByLabelText('备注'), '少一箱');
    await waitFor(() => expect(offered()).toBe(1));
    documents.audit(orderFid, '陈晨');

    await press('保存');
    await answer(`请确认是否保存${noun}?`);
    await answer(isChanged ? /单据已审核，不能修改\s+您的修改未能保存/ : '单据已审核，不能修改');
    await waitFor(() => expect(offered()).toBe(0));
    // A change that can't be saved any more isn't shown.
    expect(screen.queryAllByText('少一箱')).toHaveLength(0);
  },
);

test.each([
  ['保留我的修改', 3],
  ['放弃我的修改', 90],
])('a quantity that was changed elsewhere, too, is named with one’s own: %s', async (choice, left) => {
  const backOffice = createBackOffice();
  const documents = backOffice.world.documents('transferOut');
  const { orderFid } = documents.find({ orderState: 1, limit: 100 }, (each) => each.outBranchNum === 2)[0]!;
  await renderApp('vio/transfer-out-orders/orders', { below: ['dealer/home'], backOffice, user: { branchNum: 2 } });
  await press(orderFid);
  await arriveAt('vio/transfer-out-orders/order');
  const document = openedDocument(transferOutSlice, orderFid)!;
  const withQuantity = <Line extends object>([first, ...others]: Line[], itemUseQty: number) => [
    { ...first!, itemUseQty, itemQty: itemUseQty, itemUseRate: 1 },
    ...others,
  ];
  const { order } = document.get();
  act(() => document.set({ ...document.get(), order: { ...order, details: withQuantity(order.details, 3) } }));
  documents.note(orderFid, { details: withQuantity(documents.read(orderFid).details, 90) });
  await press('保存');
  await answer('请确认是否保存调出单?');
  const { itemName, itemUseUnit } = order.details[0]!;
  const inUnit = (quantity: number) => unbroken(`${quantity}${itemUseUnit}`);
  await screen.findByText(`${itemName}：现为${inUnit(90)}，保留您的修改则为${inUnit(3)}`);
  await answer(/^单据已在别处修改/, choice);
  expect(document.get().order.details[0]!.itemUseQty).toBe(left);
});

test('one whose pictures have failed was changed by nobody else, and sends them with the next press', async () => {
  const backOffice = createBackOffice();
  const [opened] = backOffice.world
    .documents('transferOut')
    .find({ orderState: 1, limit: 100 }, (each) => each.outBranchNum === 2);
  const { orderFid } = opened!;
  await renderApp('vio/transfer-out-orders/orders', { below: ['dealer/home'], backOffice, user: { branchNum: 2 } });
  await press(orderFid);
  await arriveAt('vio/transfer-out-orders/order');
  await user.type(await screen.findByLabelText('备注'), '少一箱');
  const document = openedDocument(transferOutSlice, orderFid)!;
  const taken = { id: 7, url: 'old', deleted: true };
  act(() => document.set({ ...document.get(), order: { ...document.get().order, images: [taken] } }));
  jest.spyOn(console, 'warn').mockImplementation();
  backOffice.faults.push({ path: 'systemImage/remove', drop: 'request', times: 1 });
  await press('保存');
  await answer('请确认是否保存调出单?');
  await answer('单据已保存，但图片上传失败，请重试，或移除图片后重新添加');
  const saves = () => backOffice.requests.filter(({ path }) => path.endsWith('transferOutOrder/saveOrUpdate')).length;
  const before = saves();
  expect(before).toBe(1);
  await press('保存');
  await arriveAt('common/result');
  expect(saves()).toBe(before);
});

test('what was typed into a saved document is there again after the system has ended the app in the background', async () => {
  const backOffice = createBackOffice();
  const documents = backOffice.world.documents('transferOut');
  const { orderFid } = documents.find({ orderState: 1, limit: 100 }, (each) => each.outBranchNum === 2)[0]!;
  const { store } = await renderApp('vio/transfer-out-orders/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 2 },
  });
  await press(orderFid);
  await user.type(await screen.findByLabelText('备注'), '少一箱 ');
  visitOtherApp();
  const { unsavedChanges } = store.getState();
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await waitFor(() => expect(store.getState().unsavedChanges).toEqual({}));

  // The app begins anew with what the device has. A colleague has changed the same part and another one meanwhile.
  act(() => void store.dispatch(unsavedChangesSlice.actions.keep(unsavedChanges)));
  const [first, ...others] = documents.read(orderFid).details;
  documents.note(orderFid, { orderMemo: '少两箱', details: [{ ...first, itemMemo: '轻放' }, ...others] });
  // Who leaves before the document has loaded hasn't dropped them.
  let reply = () => {};
  backOffice.faults.push({
    path: 'transferOutOrder/read',
    until: new Promise<void>((go) => (reply = go)),
    times: 1,
  });
  backOffice.requests.length = 0;
  await press(orderFid);
  await pressButton('返回');
  await arriveAt('vio/transfer-out-orders/orders');
  reply();
  await waitFor(() => expect(backOffice.requests.map(({ path }) => path).join()).toContain('lock.release'));

  await press(orderFid);
  await screen.findByText('已恢复上次未保存的修改');
  expect(openedDocument(transferOutSlice, orderFid)!.get().order).toMatchObject({
    orderMemo: '少一箱 ',
    details: [{ itemMemo: '轻放' }, ...others.map(() => ({}))],
  });
  await press('保存');
  await answer('请确认是否保存调出单?');
  await answer(/单据备注：现为少两箱，保留您的修改则为少一箱/, '保留我的修改');

  // A save without a reply had worked: the back office has the text as it stores it.
  await pressButton('返回');
  await answer('有未保存数据，是否退出？', '退出');
  await waitFor(() => expect(store.getState().unsavedChanges).toEqual({}));
  act(() => void store.dispatch(unsavedChangesSlice.actions.keep(unsavedChanges)));
  documents.note(orderFid, { orderMemo: '少一箱' });
  await press(orderFid);
  await arriveAt('vio/transfer-out-orders/order');
  expect(hasUnsavedChanges(openedDocument(transferOutSlice, orderFid)!)).toBe(false);

  // What can't be saved any more doesn't vanish without a word.
  await pressButton('返回');
  await waitFor(() => expect(store.getState().unsavedChanges).toEqual({}));
  act(() => void store.dispatch(unsavedChangesSlice.actions.keep(unsavedChanges)));
  documents.note(orderFid, { orderMemo: '' });
  documents.audit(orderFid, '陈晨');
  await press(orderFid);
  await screen.findByText('您的修改未能保存。');
});
