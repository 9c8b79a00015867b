import { act, screen, waitFor } from '@testing-library/react';
import dayjs from 'dayjs';
import { navigate } from '#/services/navigation/rootNavigation';
import type { PriceAdjustmentDraft } from '#/trade/till/priceAdjustment/priceAdjustment';
import { createTillPriceLine } from '#/trade/till/priceAdjustment/priceLines';
import { type BackOffice, createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const rights = ['商品调价单制单', '商品调价单审核', '商品调价单查看', '商品调价标准售价编辑', '商品调价售价2编辑'];
const below = ['dealer/home'];
const adjustments = ({ world }: BackOffice) => world.documents('tillPriceAdjustment');
const newest = (backOffice: BackOffice) =>
  adjustments(backOffice).read(adjustments(backOffice).find({ limit: 1 })[0]!.orderFid);

const typePrice = async (name: string, price: string) => {
  const field = (await screen.findAllByLabelText<HTMLInputElement>(name)).at(-1)!;
  await user.clear(field);
  await user.type(field, price);
};

/** Returns an unfinished adjustment of some goods for two shops. */
const begun = ({ world }: BackOffice, names: readonly string[]): Partial<PriceAdjustmentDraft> => ({
  details: names.map((name) => ({
    ...createTillPriceLine({ goods: world.goods.find(({ itemName }) => itemName === name)! }),
    regularPrice: 3.5,
  })),
  appliedBranches: [
    { branchNum: 11, branchName: '人民路店' },
    { branchNum: 12, branchName: '湖滨店' },
  ],
  effectiveDate: '2026-12-24 08:00:00',
  noticeTimeTypes: ['AUDIT'],
  level: ['LEVEL_1'],
});

test('a scanned grade gets a new standard price, and nothing else is sent', async () => {
  const backOffice = createBackOffice();
  const graded = backOffice.world.goods.find(({ posItemGrades }) => posItemGrades?.length)!;
  const [, grade] = graded.posItemGrades!;
  const { store } = await renderApp('retail/pos-price-adjustment/preselect', {
    below,
    backOffice,
    user: { privileges: rights },
    state: {
      unionUser: { time_zone_offset: 'UTC+09:00' },
      posPriceAdjustment: { appliedBranches: begun(backOffice, []).appliedBranches },
    },
  });
  await press('确定');
  await arriveAt('retail/pos-price-adjustment/goods');
  await screen.findAllByText(/^规格/);
  await scanCode(graded.itemBarcode!);
  await screen.findByText('未查询到分级明细商品');
  await scanCode(grade!.itemGradeBarcode!);
  await arriveAt('retail/pos-price-adjustment/detail');
  expect(screen.queryByLabelText('售价2')).toBeNull();
  await typePrice('标准售价', String(graded.itemMaxPrice! + 1));
  await press('确定');
  await answer(`售价不可以超过商品档案最高售价${graded.itemMaxPrice}`);
  await typePrice('标准售价', '9.5');
  await press('确定');
  await arriveAt('retail/pos-price-adjustment/goods');
  const begunAt = store.getState().posPriceAdjustment.effectiveDate;
  await press('清单');
  await press('保存');
  await answer(/将调整2家门店的标准售价$/);
  await arriveAt('common/result');

  const { body } = backOffice.requests.find(({ path }) => path.endsWith('priceadjustment.save'))!;
  // An hour earlier by the clock of the server.
  const effectiveDate = dayjs(begunAt).subtract(1, 'hour').format('YYYY-MM-DD HH:mm:ss');
  expect(body).toMatchObject({
    effectiveDate,
    level: ['LEVEL_1'],
    appliedBranch: [11, 12],
    details: [
      {
        posVariantNum: { itemNum: graded.itemNum, itemGradeNum: grade!.itemGradeNum },
        regularPrice: 9.5,
        oriRegularPrice: grade!.itemGradeRegularPrice,
      },
    ],
  });
  expect(Object.keys((body as { details: object[] }).details[0]!)).toHaveLength(3);
});

test('promoted goods are left out, and a refused audit leads to the same adjustment', async () => {
  const backOffice = createBackOffice();
  const { world, faults } = backOffice;
  world.kept.set('retailSettings', { priceAdjustmentCheckPolicy: true });
  const state = begun(backOffice, ['纯牛奶200ml', '酸奶200ml']);
  const [milk, yoghurt] = state.details!;
  const promotions = world.documents('promoteActivity');
  const { orderFid } = promotions.save({
    policyPromotionDateTo: '2099-12-31',
    details: [
      { posVariant: { itemNum: milk!.itemNum, itemName: milk!.itemName }, policyPromotionDetailSpecialPrice: 3 },
    ],
  });
  promotions.audit(orderFid, '陈晨');
  const { store } = await renderApp('retail/pos-price-adjustment/order', {
    below,
    backOffice,
    user: { privileges: rights },
    state: { posPriceAdjustment: state },
  });
  const before = adjustments(backOffice).count;
  faults.push({
    path: 'priceadjustment.audit',
    reply: { code: 1, msg: '门店未开通<br>价格过低<br> 门店未开通 <br>' },
    times: 1,
  });
  const audit = async () => {
    await press('审核');
    await answer(/^请确认审核调价单/);
    await answer(new RegExp(`商品\\[纯牛奶200ml\\]已参与\\[促销特价\\]\\[${orderFid}\\]`), '过滤');
  };
  await audit();
  await answer(/^门店未开通\s价格过低$/);
  expect(store.getState().posPriceAdjustment.details).toHaveLength(2);
  // The list now shows the adjustment, and opens the same one.
  act(() => navigate('retail/pos-price-adjustment/orders'));
  await answer('有未完成单据，是否前往', '取消');
  const { number } = store.getState().posPriceAdjustment;
  await press(number);
  await arriveAt('retail/pos-price-adjustment/order');
  backOffice.world.locks.set(`调价单/${number}`, '小王');
  await press('审核');
  await answer(/^用户小王正在操作/);
  backOffice.world.locks.clear();
  const [theirs] = adjustments(backOffice).read(number).details;
  adjustments(backOffice).note(number, { details: [{ ...theirs, regularPrice: 4 }] });
  await press('审核');
  await answer(/^单据已被他人修改/);
  await answer(/^请确认审核调价单/);
  await answer(/已参与/, '过滤');
  await answer(/^审核成功/, '返回');
  await arriveAt('retail/pos-price-adjustment/orders');
  expect(adjustments(backOffice).count).toBe(before + 1);
  expect(newest(backOffice)).toMatchObject({ orderStateName: 'AUDITED', details: [{ itemNum: yoghurt!.itemNum }] });
  await waitFor(() => expect(store.getState().posPriceAdjustment).toMatchObject({ details: [], number: '' }));
});

test('what was changed after a refused audit, and never arrived, is no colleague’s work', async () => {
  const backOffice = createBackOffice();
  const { faults } = backOffice;
  await renderApp('retail/pos-price-adjustment/order', {
    below,
    backOffice,
    user: { privileges: rights },
    state: { posPriceAdjustment: begun(backOffice, ['纯牛奶200ml']) },
  });
  faults.push({ path: 'priceadjustment.audit', reply: { code: 1, msg: '门店未开通' }, times: 1 });
  await press('审核');
  await answer(/^请确认审核调价单/);
  await answer('门店未开通');
  await press('纯牛奶200ml');
  await typePrice('标准售价', '7.5');
  await press('确定');
  await screen.findByText('7.5');
  faults.push({ path: 'priceadjustment.save', drop: 'request', times: 1 });
  await press('保存');
  await answer(/^请确认保存调价单/);
  await answer(/可能已提交/);
  await press('保存');
  await answer(/^请确认保存调价单/);
  await arriveAt('common/result');
  expect(newest(backOffice).details).toMatchObject([{ regularPrice: 7.5 }]);
});

test('saved prices get another product, are audited, and reach the tills although that failed at first', async () => {
  const backOffice = createBackOffice();
  const waiting = adjustments(backOffice).find({ limit: 1, orderState: 'CREATED' })[0]!;
  const held = adjustments(backOffice).read(waiting.orderFid).details.length;
  const goods = backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
  await renderApp('retail/pos-price-adjustment/orders', { below, backOffice, user: { privileges: rights } });
  await press(waiting.orderFid);
  await arriveAt('retail/pos-price-adjustment/process-order');
  await pressButton(/功能/);
  await press('继续添加');
  await arriveAt('retail/pos-price-adjustment/goods');
  await screen.findAllByText(/^规格/);
  await scanCode(goods.itemBarcode!);
  await arriveAt('retail/pos-price-adjustment/detail');
  await typePrice('标准售价', '6.5');
  await press('确定');
  await arriveAt('retail/pos-price-adjustment/goods');
  await press('清单');
  await arriveAt('retail/pos-price-adjustment/process-order');
  await press('审核');
  await answer(/^请确认审核调价单/);
  backOffice.faults.push({ path: 'batchapply.v2', reply: { code: 1, msg: '前台未连接' }, times: 1 });
  await answer(/^审核成功/, '应用并广播');
  await answer('前台未连接');
  await press('应用广播');
  await answer(/^确定将调整后的价格/);
  await arriveAt('common/result');
  const saved = adjustments(backOffice).read(waiting.orderFid);
  expect(saved).toMatchObject({ orderState: 3, level: ['LEVEL_1'] });
  expect(saved.details).toHaveLength(held + 1);
  expect(saved.details.at(-1)).toMatchObject({ itemNum: goods.itemNum, regularPrice: 6.5 });
});

test('a price that was typed while a colleague audited the adjustment isn’t shown as its price', async () => {
  const backOffice = createBackOffice();
  const waiting = adjustments(backOffice).find({ limit: 1, orderState: 'CREATED' })[0]!;
  const milk = backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
  adjustments(backOffice).note(waiting.orderFid, { details: [{ itemNum: milk.itemNum, regularPrice: 6.5 }] });
  await renderApp('retail/pos-price-adjustment/orders', { below, backOffice, user: { privileges: rights } });
  await press(waiting.orderFid);
  await press(milk.itemName);
  await typePrice('标准售价', '7.5');
  await press('确定');
  await screen.findByText('7.5');
  adjustments(backOffice).audit(waiting.orderFid, '小王');
  await press('审核');
  await answer(/^请确认审核调价单/);
  await answer(/您的修改未能保存/);
  await screen.findByText('6.5');
  await screen.findByText('应用广播');
});

test.each([
  ['another end', '选择日期'],
  ['no end', '永久有效'],
])('prices that would be over by now get %s before they are saved', async (_, choice) => {
  const backOffice = createBackOffice();
  const over = { ...begun(backOffice, ['纯牛奶200ml']), invalidTime: '2020-01-02 00:00:00' };
  const { store } = await renderApp('retail/pos-price-adjustment/order', {
    below,
    backOffice,
    user: { privileges: rights },
    state: { posPriceAdjustment: over },
  });
  await press('保存');
  await screen.findByText('失效日期已过，请重新选择');
  await press(choice);
  if (choice === '选择日期') await press('确定');
  await answer(/^请确认保存调价单/);
  await arriveAt('common/result');
  const { invalidTime } = newest(backOffice);
  expect(dayjs(invalidTime).isAfter(dayjs())).toBe(choice === '选择日期');
  expect(store.getState().posPriceAdjustment.invalidTime).toBe(invalidTime);
});

test('an unfinished adjustment that would be over takes the end that was just chosen', async () => {
  const backOffice = createBackOffice();
  const over = { ...begun(backOffice, ['纯牛奶200ml']), invalidTime: '2020-01-02 00:00:00' };
  const { store } = await renderApp('retail/pos-price-adjustment/preselect', {
    below,
    backOffice,
    user: { privileges: rights },
    state: { posPriceAdjustment: over },
  });
  await press('失效日期');
  await press('确定');
  await press('未完成单据');
  await arriveAt('retail/pos-price-adjustment/goods');
  const { details, invalidTime } = store.getState().posPriceAdjustment;
  expect(details).toHaveLength(1);
  expect(dayjs(invalidTime).isAfter(dayjs())).toBe(true);
});
