import { pick } from '#/services/http/pick';
import { cents } from '../amounts';
import { area, numberedPage, Refusal, takes } from '../area';
import { taggedGoods } from '../branchPrices';
import { before, stamp } from '../clock';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import { ean13 } from '../seed/goods';
import type { World } from '../world';

/** The prefix of barcodes that shops print themselves. */
const OWN = '29';
/** The barcodes of all branches. Head office, the centre and a shop have one of each state from the start. */
const barcodesOf = (world: World): Fields[] =>
  keptList(world, 'promotionBarcodes', () => {
    const examples = [
      { days: 0, barcodeState: 'IN_EFFECT', itemNum: 1021 },
      { days: 1, barcodeState: 'IN_EFFECT', itemNum: 1035 },
      { days: 2, barcodeState: 'CANCELED', itemNum: 1050 },
    ];
    return [99, 2, 11].flatMap((branchNum) =>
      examples.map(({ days, barcodeState, itemNum }, i) => {
        const entry = { policyType: 'DISCOUNT', discountRate: 0.8, posVariantNum: { itemNum } };
        const dateFrom = before(world.clock(), days, '00:10:00');
        const dateTo = before(world.clock(), days, '23:59:59');
        const barcode = ean13(branchNum * 1_000_000 + i, OWN);
        return {
          ...entry,
          ...promoted(world, branchNum, entry),
          ...{ barcode, barcodeState, branchNum, createTime: dateFrom, dateFrom, dateTo, memo: '当日促销' },
        };
      }),
    );
  });

const GOODS = [
  ...['itemNum', 'itemCode', 'itemName', 'itemBarcode'],
  ...['itemCategory', 'itemCategoryCode', 'itemUnit'],
] as const;

/** Returns a product, or one of its grades, with its price at a branch and that of its promotion. */
function promoted(world: World, branchNum: number, entry: Fields): Fields {
  const { policyType, discountRate = 1, onePriceMoney = 0, posVariantNum } = entry;
  const goods = taggedGoods(world, branchNum, posVariantNum.itemNum, posVariantNum.itemGradeNum);
  const regularPrice = goods.itemBranchSalePrice;
  const payMoney = policyType === 'DISCOUNT' ? cents(regularPrice * discountRate) : onePriceMoney;
  return { ...pick(goods, GOODS), regularPrice, payMoney, discountMoney: cents(regularPrice - payMoney) };
}

/** Returns a barcode without the fields that only its creation needs. */
const shown = ({ branchNum, createTime, memo, posVariantNum, onePriceAmount, ...record }: Fields) => record;

/** Barcodes with a short promotion. */
export const promotionBarcodes = area({
  prefix: '/vireon-retail/quorix.retail.business.limittimepolicybarcode.',
  payload: 'result',
  snake: true,
  calls: {
    'POST save': takes(
      [
        'branchNum',
        {
          detailSaves: [
            ...['dateFrom', 'dateTo', 'policyType', 'discountRate'],
            ...['onePriceAmount', 'onePriceMoney', 'memo'],
            { posVariantNum: ['itemNum', 'itemGradeNum'] },
          ],
        },
      ] as const,
      ({ body: { branchNum, detailSaves } }, world) =>
        detailSaves.map((entry: Fields) => {
          const barcode = ean13(world.issue(), OWN);
          const created = { barcode, barcodeState: 'IN_EFFECT', branchNum, createTime: stamp(world.clock()) };
          barcodesOf(world).unshift({ ...entry, ...promoted(world, branchNum, entry), ...created });
          return barcode;
        }),
    ),
    'POST page': takes(
      ['keywords', 'pageNumber', 'pageSize', 'branchNum', 'startTime', 'endTime', 'barcodeState', 'expired'],
      ({ body }, world) => {
        const now = stamp(world.clock());
        const found = barcodesOf(world).filter(
          (each) =>
            each.branchNum === body.branchNum &&
            each.barcode.includes(body.keywords) &&
            each.createTime >= body.startTime &&
            each.createTime <= body.endTime &&
            (!body.barcodeState || each.barcodeState === body.barcodeState) &&
            (body.expired === undefined || each.dateTo < now === body.expired),
        );
        return { content: numberedPage(found, body).map(shown) };
      },
    ),
    'POST findbycode': takes(['branchNum', 'barcodes'], ({ body }, world) =>
      barcodesOf(world)
        .filter(({ branchNum, barcode }) => branchNum === body.branchNum && body.barcodes.includes(barcode))
        .map(shown),
    ),
    'POST batchcancel': takes(['branchNum', 'barcodes'], ({ body }, world) => {
      for (const each of barcodesOf(world).filter(({ barcode }) => body.barcodes.includes(barcode))) {
        if (each.barcodeState === 'CANCELED') throw new Refusal('条码已作废');
        each.barcodeState = 'CANCELED';
      }
      return null;
    }),
  },
});
