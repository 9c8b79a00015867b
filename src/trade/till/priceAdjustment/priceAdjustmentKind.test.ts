import { noPriceAdjustment } from '#/trade/till/priceAdjustment/priceAdjustment';
import { tillPriceKind } from '#/trade/till/priceAdjustment/priceAdjustmentKind';
import { milkOf, openBackOffice } from '#test/tradeOffice';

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
