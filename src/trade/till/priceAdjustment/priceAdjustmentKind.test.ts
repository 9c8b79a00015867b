import dayjs from 'dayjs';
import { getSession } from '#/services/session/session';
import { isOver } from '#/trade/till/priceAdjustment/adjustmentTime';
import { noPriceAdjustment, type PriceAdjustmentDraft } from '#/trade/till/priceAdjustment/priceAdjustment';
import { awaitedDay, tillPriceKind } from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { priceAdjustmentRead } from '#/trade/till/priceAdjustment/priceAdjustmentService';
import { openedAdjustment, sentAdjustment } from '#/trade/till/priceAdjustment/priceAdjustmentWire';
import { createTillPriceLine } from '#/trade/till/priceAdjustment/priceLines';
import { withPricesOfToday } from '#/trade/till/priceAdjustment/pricesOfToday';
import { type Level, pricedAt, setBranchPrice } from '#backoffice/branchPrices';
import { milkOf, openBackOffice } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

test('new prices whose reply was lost are found, also when a colleague has audited them by now', async () => {
  const { itemNum, itemName, itemUnit } = milkOf(openBackOffice());
  const draft = {
    ...noPriceAdjustment,
    details: [{ itemNum, itemName, itemUnit, regularPrice: 3 }],
    appliedBranches: [{ branchNum: 11, branchName: '人民路店' }],
    effectiveDate: '2026-12-24 08:00:00',
    level: ['LEVEL_1' as const],
  };
  const find = async () => (await tillPriceKind.find!(draft)).map(({ number }) => number);
  const before = await find();
  const number = String(await tillPriceKind.send(draft, { audit: false }, { arrived: 0, report: () => {} }));
  await tillPriceKind.audit!(number, draft);
  expect((await find()).filter((each) => !before.includes(each))).toEqual([number]);
});

test('a chosen price that nobody has typed stays as the shops have it now, or is asked for', async () => {
  const office = openBackOffice();
  const { world } = office;
  const milk = milkOf(office);
  const { itemNum } = milk;
  const draft: PriceAdjustmentDraft = {
    ...noPriceAdjustment,
    details: [{ ...createTillPriceLine({ goods: pricedAt(world, 11, milk) }), regularPrice: 3 }],
    appliedBranches: [
      { branchNum: 11, branchName: '人民路店' },
      { branchNum: 12, branchName: '湖滨店' },
    ],
    level: ['LEVEL_1', 'LEVEL_2'],
  };
  const colleagueSets = (branchNum: number, level: Level, price: number) =>
    setBranchPrice(world, { branchNum, itemNum, level, price });
  for (const branchNum of [getSession().user.branchNum, 11, 12]) {
    colleagueSets(branchNum, 'LEVEL_1', 4.5);
    colleagueSets(branchNum, 'LEVEL_2', 4.2);
  }
  const sent = (changes: Partial<PriceAdjustmentDraft> = {}) =>
    withPricesOfToday({ ...draft, ...changes }, { audit: false });
  expect(await sent()).toMatchObject({
    doc: { details: [{ regularPrice: 3, oriRegularPrice: 4.5, level2Price: 4.2, oriLevel2Price: 4.2 }] },
  });
  colleagueSets(12, 'LEVEL_2', 4);
  // The field is emptied, as typing the shown price again wouldn't count as a change.
  expect(await sent()).toMatchObject({
    says: '请输入纯牛奶200ml的售价2：各门店的现价不同',
    doc: { details: [{ regularPrice: 3, level2Price: undefined, oriLevel2Price: undefined }] },
  });
  expect(await sent({ appliedBranches: draft.appliedBranches.slice(1) })).toMatchObject({
    doc: { details: [{ regularPrice: 3, level2Price: 4 }] },
  });
  // A typed price is sent for all branches, even if it equals the old one.
  const typed = { ...draft.details[0]!, typed: ['LEVEL_2' as const] };
  expect(await sent({ details: [typed] })).toMatchObject({ doc: { details: [{ level2Price: typed.level2Price }] } });
});

test('a saved price is audited as it was saved, whatever head office and the shops ask by now', async () => {
  const office = openBackOffice();
  const milk = milkOf(office);
  const line = createTillPriceLine({ goods: pricedAt(office.world, getSession().user.branchNum, milk) });
  const draft: PriceAdjustmentDraft = {
    ...noPriceAdjustment,
    details: [{ ...line, typed: ['LEVEL_1'] }],
    appliedBranches: [
      { branchNum: 11, branchName: '人民路店' },
      { branchNum: 12, branchName: '湖滨店' },
    ],
    level: ['LEVEL_1'],
  };
  for (const branchNum of [11, 12])
    setBranchPrice(office.world, { branchNum, itemNum: milk.itemNum, level: 'LEVEL_1', price: branchNum });
  const number = await tillPriceKind.send(draft, { audit: false }, { arrived: 0, report: () => {} });
  const opened = openedAdjustment(await priceAdjustmentRead(String(number)));
  expect(await withPricesOfToday(opened, { audit: true })).toMatchObject({
    doc: { details: [{ regularPrice: line.regularPrice }] },
  });
});

test.each([
  ['', '2026-12-20 08:00:00', false],
  ['2026-12-24 00:00:00', '2026-12-20 08:00:00', true],
  ['2026-12-25 00:00:00', '2026-12-20 08:00:00', false],
  ['2026-12-25 00:00:00', '2026-12-26 00:00:00', true],
])('prices that end at "%s" and begin at %s are over: %s', (invalidTime, effectiveDate, expected) => {
  expect(isOver({ effectiveDate, invalidTime }, dayjs('2026-12-24 10:00:00'))).toBe(expected);
});

test('prices of a later day say so before they are sent to the tills at once', () => {
  const day = (effectiveDate: string) => awaitedDay({ ...noPriceAdjustment, effectiveDate }, dayjs('2026-12-24 10:00'));
  expect([day('2026-12-25 00:00:00'), day('2026-12-24 09:00:00'), day('')]).toEqual([
    '2026-12-25 00:00',
    undefined,
    undefined,
  ]);
});

test('a saved adjustment tells its times by the clock of the user, and goes back as it came', () => {
  bindPlainSession({ unionUser: { time_zone_offset: 'UTC+07:00' } });
  const saved = { price_adjustment_fid: '1', state: 'CREATED', effective_date: '2026-12-25 00:00:00' } as const;
  const opened = openedAdjustment(saved);
  expect(opened.effectiveDate).toBe('2026-12-24 23:00:00');
  expect(sentAdjustment(opened).effective_date).toBe(saved.effective_date);
});
