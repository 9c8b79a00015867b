import { bearsCode } from '#/services/goods/barcode';
import { goodsLookups, type LookupRules } from '#/services/goods/goodsLookups';
import { type GoodsQuery, getItemsByCategory } from '#/services/goods/goodsService';
import { scannedByGrade } from '#/services/goods/gradeOver';
import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { isSupermarket } from '#/services/session/productLine';
import type { PurchaseGoods } from '#/trade/purchase/purchaseLines';

/** Returns the grade with a scanned barcode. Only the first grade is found by all of its barcodes. */
export const purchasedGrade = ({ itemNum, posItemGrades = [] }: GoodsRecord, code: string): GoodsGrade | undefined =>
  posItemGrades
    .filter((grade) => (grade.itemNum ?? itemNum) === itemNum)
    .find(({ itemGradeBarcode, itemGradeBarcodes }, i) =>
      bearsCode((i === 0 && itemGradeBarcodes) || itemGradeBarcode, code),
    );

/** Fields of goods that all documents of purchasing need. */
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
  /** Sent with every search, in addition to the usual parameters. */
  defaults: GoodsQuery;
  /** Additional fields to read. */
  extra: readonly string[];
  /** Sent with the search for a scanned code. */
  scanned?: GoodsQuery;
}

/** Returns the goods searches of purchasing. `getItems` takes the codes of several categories, joined by ",". */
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
