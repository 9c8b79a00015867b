import { fireEvent, screen, waitFor } from '@testing-library/react';
import { chooseFromAlbum } from '#/devices/pictures/takeFiles';
import { type ClaimPhoto, claimSlice } from '#/trade/wholesale/claim/claimDraft';
import { claimOpening } from '#/trade/wholesale/claim/claimKind';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { answer, arriveAt, chooseIn, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

jest.mock('#/devices/pictures/takeFiles', () => ({ chooseFromAlbum: jest.fn() }));
jest.mock('#/services/http/filePart', () => ({ filePart: async ({ name }: { name: string }) => new File([], name) }));

const RIGHTS = ['销售价查询', '售后申请编辑', '售后申请审核', '售后申请-批复'];

/**
 * Returns an application in a state, and a function that reads it. It stays open until its screen is closed, so a test
 * that changes it uses one of its own.
 */
function withClaim(orderState: string, place = 0) {
  const backOffice = createBackOffice();
  const claims = backOffice.world.documents('afterSales');
  const id = claims.find({ limit: 5, orderState })[place]!.orderFid as string;
  return { backOffice, id, claims };
}
const open = (
  { backOffice, id }: ReturnType<typeof withClaim>,
  route: 'whs/wholesale-inner/order' | 'whs/wholesale-inner/create',
  privileges = RIGHTS,
) => renderApp(route, { below: ['dealer/home'], backOffice, user: { branchNum: 2, privileges }, params: { id } });

test('without the right to see prices nobody sees one in an answer, and without the right to answer there is none', async () => {
  const claim = withClaim('待批复');
  const [{ itemName }] = claim.claims.read(claim.id).details;
  await open(claim, 'whs/wholesale-inner/order', ['售后申请审核']);
  expect(await screen.findAllByText('***')).not.toHaveLength(0);
  expect(screen.queryByText('同意')).toBeNull();
  await press(itemName);
  await arriveAt('whs/wholesale-inner/goods-detail');
  await screen.findByText(/^批复数量/);
  expect(screen.queryByText('单价(元)')).toBeNull();
  expect(screen.queryByText('金额(元)')).toBeNull();
});

test('an approval that has arrived is no rejection, whatever the user is told', async () => {
  const claim = withClaim('待批复', 1);
  for (const line of claim.claims.read(claim.id).details) line.itemLotNumber ||= 'L1';
  await open(claim, 'whs/wholesale-inner/order');
  claim.backOffice.faults.push({ path: 'whsinnerorder.execute', drop: 'reply', times: 1 });
  await press('同意');
  await answer('请确认是否同意?');
  await user.click((await screen.findAllByText(/主仓库$/)).at(-1)!);
  await answer(/可能已提交/);
  await press('拒绝');
  await answer('请确认是否拒绝?');
  await answer(/单据状态已改变/);
  expect(claim.claims.read(claim.id).state.stateCode).toBe(7);
});

test('an approval without a reply that has arrived is not asked for again', async () => {
  const claim = withClaim('待批复');
  const [{ itemName }] = claim.claims.read(claim.id).details;
  for (const line of claim.claims.read(claim.id).details) line.itemLotNumber ||= 'L1';
  await open(claim, 'whs/wholesale-inner/order');
  await press(itemName);
  await arriveAt('whs/wholesale-inner/goods-detail');
  fireEvent.change(await screen.findByLabelText(/^批复数量/), { target: { value: '1' } });
  await press('确定');
  await arriveAt('whs/wholesale-inner/order');
  claim.backOffice.faults.push({ path: 'whsinnerorder.execute', drop: 'reply', times: 1 });
  await press('同意');
  await answer('请确认是否同意?');
  await user.click((await screen.findAllByText(/主仓库$/)).at(-1)!);
  await answer(/可能已提交/);
  await press('同意');
  await screen.findByText('提交成功');
});

test('what was decided so far is kept and seen by others, and the application goes on waiting', async () => {
  const claim = withClaim('待批复');
  const [{ itemName }, ...others] = claim.claims.read(claim.id).details;
  await open(claim, 'whs/wholesale-inner/order');
  await screen.findByText(itemName);
  const [first] = claim.claims.read(claim.id).details;
  claim.claims.note(claim.id, { details: [{ ...first, itemAuditUseQty: 2 }, ...others] });
  await press('拒绝');
  await answer('请确认是否拒绝?');
  await answer('单据已在别处修改，请核对后再提交');
  expect(claim.claims.read(claim.id).state.stateCode).toBe(3);

  await press(itemName);
  await arriveAt('whs/wholesale-inner/goods-detail');
  fireEvent.change(await screen.findByLabelText(/^批复数量/), { target: { value: '0' } });
  await press('确定');
  await arriveAt('whs/wholesale-inner/order');
  await press('保存');
  await screen.findByText('保存成功');
  const { state, details } = claim.claims.read(claim.id);
  expect([state.stateCode, details[0].itemAuditUseQty]).toEqual([3, 0]);
});

test('the page after an application opens it, and all that was requested is approved unless somebody decides otherwise', async () => {
  const claim = withClaim('制单');
  await open(claim, 'whs/wholesale-inner/create');
  await press('审核');
  await answer('请确认是否审核售后申请单?');
  await press(`售后申请单${claim.id} 已审核`);
  await arriveAt('whs/wholesale-inner/order');
  await press('保存');
  await screen.findByText('保存成功');
  const details: Fields[] = claim.claims.read(claim.id).details;
  expect(details.map((line) => [line.itemAuditUseQty, line.itemAuditQty])).toEqual(
    details.map((line) => [line.itemUseQty, line.itemQty]),
  );
});

test('an application that its client has made from a sale gets a new reason whole, and says what it is', async () => {
  const claim = withClaim('制单');
  claim.claims.note(claim.id, { orderType: '', orderReason: '货品损坏', orderReasonCode: '1' });
  await open(claim, 'whs/wholesale-inner/create');
  await chooseIn('退货原因', '少发');
  await press('保存');
  await answer('请确认是否保存售后申请单?');
  await arriveAt('common/result');
  expect(claim.claims.read(claim.id)).toMatchObject({
    orderType: '退货申请',
    orderReason: '少发',
    orderReasonCode: '2',
  });
});

test('two lots of a product can’t go back with more than was sold of both', async () => {
  const claim = withClaim('制单');
  const { wholesaleOrderFid, details } = claim.claims.read(claim.id);
  const [line] = details;
  const sold = claim.backOffice.world.documents('sale').read(wholesaleOrderFid).details;
  const most = sold.find(({ itemNum }: Fields) => itemNum === line.itemNum).itemQty / line.itemUseRate;
  const lotOf = (itemUseQty: number, orderDetailNum: number) => ({
    ...line,
    ...{ orderDetailNum, itemUseQty, itemQty: itemUseQty * line.itemUseRate },
  });
  claim.claims.note(claim.id, { details: [lotOf(most, 1), lotOf(1, 2)] });
  await open(claim, 'whs/wholesale-inner/create');
  await press('保存');
  await answer(`${line.itemName}的申请数量不能大于销售数量`);
  expect(screen.queryByText('请确认是否保存售后申请单?')).toBeNull();
});

test('goods that a sale only gave away can’t go back for money', async () => {
  const claim = withClaim('制单');
  const { wholesaleOrderFid, details } = claim.claims.read(claim.id);
  const sales = claim.backOffice.world.documents('sale');
  const given = { itemUseQty: 0, itemQty: 0, itemMoney: 0, itemPresentUseQty: 2, itemPresentQty: 2 };
  sales.note(wholesaleOrderFid, {
    details: sales.read(wholesaleOrderFid).details.map((line: Fields) => ({ ...line, ...given })),
  });
  await open(claim, 'whs/wholesale-inner/create');
  await press('保存');
  await answer(`${details[0].itemName}的申请数量不能大于销售数量`);
});

test.each([true, false])('who applies anew for a sale reads whether that was done before (%s)', async (wasClaimed) => {
  const backOffice = createBackOffice();
  const sales = backOffice.world.documents('sale');
  const sale = sales.read(sales.find({ orderState: 3, limit: 1 })[0]!.orderFid);
  sales.note(sale.orderFid, { generatedInnerOrder: wasClaimed });
  const { branchNum, clientFid, clientName, orderFid, details } = sale;
  const order = {
    ...claimSlice.initialState.order,
    ...{ branchNum, clientFid, clientName, wholesaleOrderFid: orderFid, innerOrderReason: '少发' },
    whsInnerOrderDetails: [details[0]],
  };
  await renderApp('whs/wholesale-inner/create', {
    backOffice,
    user: { branchNum, privileges: RIGHTS },
    state: { wholesaleInner: { order } },
  });
  await press('保存');
  await screen.findByText('请确认是否保存售后申请单?');
  expect(!!screen.queryByText('该销售单已申请过售后，请核对是否重复')).toBe(wasClaimed);
  await answer('请确认是否保存售后申请单?', '取消');
});

test('who chooses the sale of an unfinished application goes on with that, and is asked before another takes its place', async () => {
  const backOffice = createBackOffice();
  const { clientName } = backOffice.world.clients[0]!;
  const sales = backOffice.world.documents('sale');
  const [first, second] = sales.find({ orderState: 3, clientFid: 'C001' }) as [Fields, Fields];
  const { store } = await renderApp('whs/wholesale-inner/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 2, privileges: RIGHTS },
  });
  await press('客户');
  await arriveAt('common/select-client');
  await user.click((await screen.findAllByText(new RegExp(`^${clientName} `))).at(-1)!);
  await arriveAt('whs/wholesale-inner/preselect');
  const begin = async ({ orderFid }: Fields) => {
    await press('批发销售单');
    await arriveAt('whs/wholesale-inner/sale-order');
    await user.click(await screen.findByRole('checkbox', { name: `选择${orderFid}` }));
    await arriveAt('whs/wholesale-inner/preselect');
    await press('确定');
  };
  await begin(first);
  await arriveAt('whs/wholesale-inner/create');
  await user.type(await screen.findByPlaceholderText('输入订单备注'), '压坏了');
  await pressButton('返回');
  await arriveAt('whs/wholesale-inner/preselect');
  await press('确定');
  await arriveAt('whs/wholesale-inner/create');
  expect(store.getState().wholesaleInner.order.innerOrderMemo).toBe('压坏了');
  await pressButton('返回');
  await arriveAt('whs/wholesale-inner/preselect');
  await begin(second);
  await answer('新建单据会清除未完成单据，请确认是否继续?', '取消');
});

test('an application is deleted after a question', async () => {
  const claim = withClaim('制单');
  await open(claim, 'whs/wholesale-inner/create');
  // Presses the action of the title bar, which comes before the lines' own one.
  const pressDelete = async () => user.click((await screen.findAllByText('删除'))[0]!);
  await pressDelete();
  await answer('请确认是否删除该售后申请单?', '取消');
  expect(claim.claims.read(claim.id).orderFid).toBe(claim.id);
  await pressDelete();
  await answer('请确认是否删除该售后申请单?');
  await arriveAt('whs/wholesale-inner/orders');
  expect(() => claim.claims.read(claim.id)).toThrow();
});

test.each([
  ['待批复', 'whs/wholesale-inner/order', 'whs/wholesale-inner/goods-detail', '拒绝', '请确认是否拒绝?'],
  ['制单', 'whs/wholesale-inner/create', 'whs/wholesale-inner/edit', '审核', '请确认是否审核售后申请单?'],
] as const)(
  'a photo of one’s own is no change of somebody else (%s)',
  async (state, route, editor, action, question) => {
    const claim = withClaim(state);
    const [{ itemName }] = claim.claims.read(claim.id).details;
    const file = { path: 'data:image/png;base64,AAAA', size: 1, width: 1, height: 1, mime: 'image/png' };
    jest.mocked(chooseFromAlbum).mockResolvedValue([file]);
    await open(claim, route);
    await press(itemName);
    await arriveAt(editor);
    await pressButton('添加图片');
    await press('从相册中选择');
    await waitFor(() =>
      expect(claim.backOffice.requests.some(({ path }) => path.includes('systemImageUploads'))).toBe(true),
    );
    // The picture belongs to the line, not to the whole application.
    expect((await claimOpening({ innerOrderFid: claim.id }).read()).order.images).toEqual([]);
    await screen.findByRole('button', { name: '查看第1张' });
    await pressButton('返回');
    await answer('有未保存数据，是否退出？', '退出');
    await arriveAt(route);
    await press(action);
    await answer(question);
    await waitFor(() => expect(claim.claims.read(claim.id).state.stateName).not.toBe(state));
  },
);

test.each([
  ['待批复', 'whs/wholesale-inner/order', '同意', '请确认是否同意?'],
  ['制单', 'whs/wholesale-inner/create', '审核', '请确认是否审核售后申请单?'],
] as const)('goods that cost more than they were sold for are named (%s)', async (state, route, action, question) => {
  const claim = withClaim(state);
  const { details } = claim.claims.read(claim.id);
  for (const line of details) line.itemLotNumber ||= 'L1';
  const [{ itemPrice, itemUsePrice, ...line }, ...others] = details;
  const dear = { ...line, itemPrice: itemPrice * 10, itemUsePrice: itemUsePrice * 10 };
  const nothing = { itemUseQty: 0, itemQty: 0, itemAuditUseQty: 0, itemAuditQty: 0 };
  const refused = { ...dear, ...nothing, orderDetailNum: 99, itemName: '不退的商品' };
  claim.claims.note(claim.id, { details: [dear, ...others, refused] });
  await open(claim, route);
  await press(action);
  const warning = await screen.findByText(/^高于销售价：/);
  expect(warning.textContent).toContain(line.itemName);
  for (const { itemName } of [...others, refused]) expect(warning.textContent).not.toContain(itemName);
  await answer(question, '取消');
});

test('a line takes ten photos and no more', async () => {
  const item = {
    ...{ orderDetailNum: 1, itemNum: 1001, itemCode: '1001', itemName: '红富士苹果', itemUnit: '公斤' },
    ...{ itemUseUnit: '箱', itemUseRate: 10, itemUseQty: 1, itemQty: 10, itemPrice: 1, itemUsePrice: 10 },
    images: Array.from({ length: 8 }, (_, id): ClaimPhoto => ({ id, url: `https://a/${id}.png`, deleted: false })),
  };
  const file = { path: 'a.png', size: 1, width: 1, height: 1, mime: 'image/png' };
  jest.mocked(chooseFromAlbum).mockResolvedValue([file, file, file]);
  const { backOffice } = await renderApp('whs/wholesale-inner/edit', {
    params: { item },
    user: { privileges: RIGHTS },
  });
  await pressButton('添加图片');
  await press('从相册中选择');
  await answer('最多还可上传2张图片');
  await waitFor(() => expect(screen.getAllByRole('button', { name: /^查看第/ })).toHaveLength(8));
  expect(backOffice.requests.some(({ path }) => path.includes('systemImageUploads'))).toBe(false);
});
