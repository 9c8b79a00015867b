import { goodsLookups, type LookupRules } from '#/services/goods/goodsLookups';
import { type GoodsQuery, getItemsByCategory } from '#/services/goods/goodsService';
import { scannedByGrade } from '#/services/goods/gradeOver';
import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { isSupermarket } from '#/services/session/productLine';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';

/** The first grade answers to all its barcodes, the others to one. */
export const purchasedGrade = ({ itemNum, posItemGrades = [] }: GoodsRecord, code: string): GoodsGrade | undefined =>
  posItemGrades
    .filter((grade) => (grade.itemNum ?? itemNum) === itemNum)
    .find(({ itemGradeBarcode, itemGradeBarcodes }, i) =>
      i === 0 && itemGradeBarcodes ? itemGradeBarcodes.split(',').includes(code) : itemGradeBarcode === code,
    );

/** What every kind of document needs to know of the goods that it names. */
const FIELDS = [
  'posImageDTOS',
  'itemPurchasePrice',
  'itemCostPrice',
  'storeItemSupplierCost',
  'policyPrice',
  'itemValidPeriod',
  'posItemGrades',
  'itemGradeNum',
  'itemGradeRate',
  'itemGradeUnit',
  'itemGradeRegularPrice',
];

interface Rules extends Pick<LookupRules<GoodsRecord>, 'scope' | 'scanScope'> {
  /** Sent with every question beside the usual. */
  defaults: GoodsQuery;
  /** Wanted beside the fields that all of purchasing needs. */
  extra: readonly string[];
  /** Sent with every scanned code. */
  scanned?: GoodsQuery;
}

/** How purchasing looks for goods. `getItems` takes the codes of several categories, joined by ",". */
export const purchaseLookups = <Goods extends PurchaseGoods>({ defaults, extra, scanned, ...rules }: Rules) =>
  goodsLookups<Goods>({
    ...rules,
    calls: { byCategory: (codes, { categoryCode: _, ...query }, fields) => getItemsByCategory(codes, query, fields) },
    defaults: {
      filterType: '采购',
      filterItemTypeQuery: '5',
      queryPurchasePrice: true,
      queryItemImage: true,
      queryPolicyPrice: true,
      ...defaults,
    },
    extra: [...FIELDS, ...extra].join(','),
    scanFixed: () => ({ ...scanned, queryFindItemGrade: isSupermarket() }),
    prepareScanned: (rows, code) => scannedByGrade(rows, code, purchasedGrade),
  });
