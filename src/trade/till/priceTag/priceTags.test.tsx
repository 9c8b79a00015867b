import { TextDecoder } from 'node:util';
import { screen, waitFor } from '@testing-library/react';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { picturesIn } from '#/trade/till/priceTag/printPriceTags';
import { priceTagTemplate } from '#/trade/till/priceTag/templates';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { demoDevices, paperBluetooth } from '#backoffice/bluetooth';
import { setBranchPrice } from '#backoffice/branchPrices';
import { answer, arriveAt, press, pressButton, scanCode, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const printed: string[] = [];
const bluetooth = paperBluetooth(demoDevices, (_, bytes) =>
  printed.push(new TextDecoder('gbk').decode(new Uint8Array(bytes))),
);
Object.assign(navigator, { bluetooth });

const labels = { printer: { id: 'paper-1', name: '标签打印机', ble: true }, enableLabelPrinter: true };
const requestsIn = ({ world }: BackOffice) => world.documents('priceTagRequest');
const packed = ({ world }: BackOffice) =>
  world.goods.filter(({ itemType, itemWeightFlag }) => itemType === 1 && !itemWeightFlag);

let opened = 0;
/** Opens an audited request for two tags of one product. */
async function openRequest(preferences: object, copies = 2) {
  printed.length = 0;
  const backOffice = createBackOffice();
  const [goods] = packed(backOffice);
  const { itemNum } = goods!;
  const details = [{ itemNum, copies }];
  setBranchPrice(backOffice.world, { branchNum: 11, itemNum, level: 'LEVEL_1', price: 6.54 });
  // A document stays open while a screen shows its number, so each test uses a new number.
  opened += 1;
  for (let others = opened; others; others -= 1) requestsIn(backOffice).add({ branchNum: 11, details: [] });
  const { orderFid: id } = requestsIn(backOffice).save({ branchNum: 11, appliedBranchNums: [11], details });
  requestsIn(backOffice).audit(id, '陈晨');
  await renderApp('retail/pos-price-tag/orders-detail', {
    backOffice,
    params: { id },
    state: { preferences: preferences as never },
  });
  await press('打印价签');
  return { backOffice, goods: goods!, stateOf: () => requestsIn(backOffice).read(id).orderStateName };
}

test.each([
  ['standard', 'tag-1'],
  ['older', 'old-1'],
])('a template of the %s form is printed, and the request says so', async (_, priceTag) => {
  const { goods, stateOf } = await openRequest({ ...labels, labelType: { priceTag } });
  await answer('请确认是否打印?');
  await waitFor(() => expect(stateOf()).toBe('PRINTED'));
  await waitFor(() => expect(printed).toHaveLength(1));
  expect(printed[0]).toContain(goods.itemName);
  // The price of the requesting branch, not that of head office.
  expect(printed[0]).toContain('6.54');
});

test('a report that was lost is repeated, not the print', async () => {
  const { backOffice, stateOf } = await openRequest({ ...labels, labelType: { priceTag: 'tag-1' } });
  backOffice.faults.push({ path: 'pricetagrequest.print', drop: 'request', times: 1 });
  await answer('请确认是否打印?');
  await answer(/价签已打印，但打印状态未更新/, '重试');
  await waitFor(() => expect(stateOf()).toBe('PRINTED'));
  // The simulated printer delivers a job after a pause in the data.
  await waitFor(() => expect(printed).toHaveLength(1));
  expect(printed[0]!.match(/^PRINT\b/gm)).toHaveLength(1);
});

test.each([
  ['without a template the way leads to the settings', {}, 2, '请先选择打印模版', '取消'],
  ['more than 50 tags are too many', { priceTag: 'tag-1' }, 51, '单次最多打印50张', '确定'],
])('%s, and nothing is reported', async (_, labelType, copies, question, way) => {
  const { stateOf } = await openRequest({ ...labels, labelType }, copies);
  await answer(question, way);
  expect([stateOf(), printed]).toEqual(['AUDITED', []]);
});

test('goods that the back office has not prepared are named, and no tag is printed', async () => {
  const { backOffice, goods, stateOf } = await openRequest({ ...labels, labelType: { priceTag: 'tag-1' } });
  backOffice.world.kept.set = () => backOffice.world.kept;
  await answer('请确认是否打印?');
  await answer(`下列商品没有价签数据：${goods.itemName}`);
  expect([stateOf(), printed]).toEqual(['AUDITED', []]);
});

test.each([
  [['价签打印查询'], ['作废', '审核']],
  [[], []],
])('with the rights %j a pending request offers %j', async (privileges, offered) => {
  const backOffice = createBackOffice();
  const pending = requestsIn(backOffice).find({ orderState: 'CREATED' })[0]!;
  const params = { id: pending.orderFid };
  await renderApp('retail/pos-price-tag/orders-detail', { backOffice, params, user: { privileges } });
  await screen.findByText(offered.length ? '制单' : '当前用户无权限，请联系管理员');
  const steps = ['作废', '审核', '打印价签'];
  expect(steps.filter((text) => screen.queryByText(text) || screen.queryByRole('button', { name: text }))).toEqual(
    offered,
  );
  if (!offered.length) return;
  await press('审核');
  await answer('是否确认审核', '确认');
  await screen.findByText('打印价签');
  await press('作废');
  await answer('是否确认作废', '确认');
  await arriveAt('common/result');
  expect(requestsIn(backOffice).read(params.id).orderStateName).toBe('CANCELED');
});

test('what the system prints counts as printed when the user says so', async () => {
  const pages: number[] = [];
  const pictures = () => [...document.querySelectorAll<HTMLImageElement>('#print-sheet img')];
  const isPriced = ({ src }: HTMLImageElement) => decodeURIComponent(src).includes('￥6.54');
  Object.assign(window, { print: () => pages.push(pictures().filter(isPriced).length) });
  HTMLImageElement.prototype.decode = async () => {};
  const web = { priceTagPrintMode: 'web', labelType: { webPriceTag: 'web-1' } };
  const { stateOf } = await openRequest(web);
  await answer('价签是否已全部打印?', '未打印');
  expect(stateOf()).toBe('AUDITED');
  expect(pages).toEqual([2]);
  await press('打印价签');
  await answer('价签是否已全部打印?', '已打印');
  await waitFor(() => expect(stateOf()).toBe('PRINTED'));
});

test('products that are scanned without a pause are asked for once, whatever happens to the replies', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('retail/pos-price-tag/scan-result', { below: ['dealer/home'], backOffice });
  const before = requestsIn(backOffice).count;
  const drafted = () => store.getState().posPriceTag.details;
  const goods = packed(backOffice).slice(0, 10);
  for (const { itemBarcode } of [...goods, goods[9]!]) deviceEvents.emit('onScanSuccess', itemBarcode!);
  // "提交" is pressed before the last scanned product has been looked up.
  backOffice.faults.push({ path: 'pricetagrequest.save', drop: 'reply', times: 1 });
  await press('提交');
  await answer('是否确认提交价签申请单?');
  expect(drafted().map(({ itemNum }) => itemNum)).toEqual(goods.map(({ itemNum }) => itemNum));
  await answer(/网络/);
  await press('提交');
  backOffice.faults.push({ path: 'pricetagrequest.audit', drop: 'reply', times: 1 });
  await answer(/保存成功！是否需要审核单据？/, '审核');
  await arriveAt('common/result');
  expect(requestsIn(backOffice).count).toBe(before + 1);
  expect(requestsIn(backOffice).find({ limit: 1 })[0]).toMatchObject({ orderStateName: 'AUDITED' });
  expect(drafted()).toEqual([]);
});

test('more tags than are printed at once become two requests, and the way on prints the first', async () => {
  printed.length = 0;
  const backOffice = createBackOffice();
  const [first, second] = packed(backOffice).map(({ itemNum, itemName, ...item }) => ({
    ...{ itemNum, itemName, itemAmount: 30 },
    item: { itemNum, itemName, ...item } as never,
  }));
  const { store } = await renderApp('retail/pos-price-tag/order', {
    below: ['dealer/home'],
    backOffice,
    state: {
      posPriceTag: { details: [first!, second!], memo: '货架' },
      preferences: { ...labels, labelType: { priceTag: 'tag-1' } } as never,
    },
  });
  await press('提交');
  await answer(/本次提交前50张/);
  await answer(/是否需要审核单据/, '审核');
  await press('打印价签');
  await answer('请确认是否打印?');
  await waitFor(() => expect(printed).toHaveLength(1));
  const [request] = requestsIn(backOffice).find({ limit: 1 });
  await waitFor(() => expect(requestsIn(backOffice).read(request!.orderFid).orderStateName).toBe('PRINTED'));
  const { details } = requestsIn(backOffice).read(request!.orderFid);
  expect(details).toMatchObject([{ copies: 30 }, { copies: 20 }]);
  expect(store.getState().posPriceTag).toMatchObject({ details: [{ itemAmount: 10 }], memo: '货架' });
});

test('a grade is asked for while further codes wait; a code that names it needs no question', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('retail/pos-price-tag/scan-result', { backOffice });
  const graded = backOffice.world.goods.find(({ posItemGrades }) => posItemGrades?.length)!;
  const [first, second] = graded.posItemGrades!;
  const [plain] = packed(backOffice);
  await scanCode(graded.itemBarcode!);
  await screen.findByText('选择分级明细');
  for (const code of [plain!.itemBarcode!, second!.itemGradeBarcode!]) await scanCode(code);
  await press(first!.itemGradeName);
  await waitFor(() =>
    expect(store.getState().posPriceTag.details.map(({ itemNum, itemGradeNum }) => [itemNum, itemGradeNum])).toEqual([
      [graded.itemNum, first!.itemGradeNum],
      [plain!.itemNum, undefined],
      [graded.itemNum, second!.itemGradeNum],
    ]),
  );
});

test('tags of a scanned product are changed, and kept in the request', async () => {
  const backOffice = createBackOffice();
  const { store } = await renderApp('retail/pos-price-tag/goods', { backOffice });
  const [goods] = packed(backOffice);
  await scanCode(goods!.itemBarcode!);
  const field = await screen.findByLabelText<HTMLInputElement>('数量');
  await user.clear(field);
  await user.type(field, '3');
  await press('确定');
  await arriveAt('retail/pos-price-tag/goods');
  expect(store.getState().posPriceTag.details).toMatchObject([{ itemNum: goods!.itemNum, itemAmount: 3 }]);

  await scanCode(goods!.itemBarcode!);
  await answer(`商品[${goods!.itemName}]重复，申请打印数量[3]`);
  await press('商品详情');
  await pressButton('计量单位');
  await press('确定');
  await arriveAt('retail/pos-price-tag/goods');
  await press('清单');
  await screen.findByText('x3');
  await waitFor(() => expect(store.getState().posPriceTag.webTemplate?.report_id).toBe('web-1'));
  expect(shownRoute()).toBe('retail/pos-price-tag/order');
});

test('a chosen template stays while it is offered', () => {
  const [usual, other] = [
    { report_id: '1', report_name: 'A', report_default: true },
    { report_id: '2', report_name: 'B' },
  ];
  const cases = [
    [undefined, [usual, other], usual],
    [other, [usual, other], other],
    [other, [usual], usual],
    [other, [], other],
  ] as const;
  for (const [chosen, offered, expected] of cases) expect(priceTagTemplate(chosen, offered)).toBe(expected);
});

test.each([
  [undefined, '未获取到价签数据'],
  ['{', '价签数据格式异常，请重试'],
  ['{}', '价签数据格式错误'],
  ['[]', '未获取到价签图片'],
])('an answer of %j holds no pictures', (answered, message) => {
  expect(() => picturesIn(answered)).toThrow(message);
});
