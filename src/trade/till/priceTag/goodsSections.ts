import type { Fact } from '#/documents/DocumentRow';
import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import type { GoodsGrade } from '#/services/goods/records';
import { isRecord } from '#/services/http/outbound';
import { withYen } from '#/services/numbers/moneyText';
import { unitPriceText } from '#/services/numbers/unitPriceText';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { itemTypes } from '#/services/text/sharedEnums';
import { factSheet, type MaybeFact, recordStateFacts, unitFact } from '#/trade/goods/factSheet';
import { boundsOf } from '#/trade/till/grades';
import { isNotQzBranchCenter, purchasePriceText, transferPriceText } from '#/trade/till/priceTexts';

/** The sections. The device stores their state under these names. */
export const SECTIONS = [
  '基本信息',
  '分级明细',
  '商品拓展属性',
  '计量单位',
  '价格属性',
  '门店价格属性',
  '其他属性',
] as const;
export type Section = (typeof SECTIONS)[number];

export const sectionTitles = (): Record<Section, string> => ({
  基本信息: $t({ defaultMessage: '基本信息' }),
  分级明细: $t({ defaultMessage: '分级明细' }),
  商品拓展属性: $t({ defaultMessage: '商品拓展属性' }),
  计量单位: $t({ defaultMessage: '计量单位' }),
  价格属性: $t({ defaultMessage: '价格属性' }),
  门店价格属性: $t({ defaultMessage: '门店价格属性' }),
  其他属性: $t({ defaultMessage: '其他属性' }),
});

const priced = (price: number | undefined): string | undefined =>
  typeof price === 'number' ? `¥${unitPriceText(price)}` : undefined;

/** Returns a cost in the words of `text`, or nothing where the account set hides costs or the price wasn't read. */
const costed = (text: typeof transferPriceText, price: number | undefined): string | undefined =>
  isNotQzBranchCenter() || price === undefined ? undefined : withYen(text(price));

/** Returns the four price levels. The user's preferences may hide some of them. */
function levels(of: readonly (number | undefined)[]): MaybeFact[] {
  const { level2Price, level3Price, level4Price } = getSession().preferences;
  return [
    [$t({ defaultMessage: '标准售价' }), priced(of[0])],
    [$t({ defaultMessage: '售价2' }), level2Price ? priced(of[1]) : undefined],
    [$t({ defaultMessage: '售价3' }), level3Price ? priced(of[2]) : undefined],
    [$t({ defaultMessage: '售价4' }), level4Price ? priced(of[3]) : undefined],
  ];
}

/** Returns the facts of a section about a product, and about the grade of the tags. */
export function factsOf(section: Section, item: GoodsInfoItem, grade?: GoodsGrade): Fact[] {
  // Grades come with the prices of the branch.
  const gradePrices = grade && [
    grade.itemGradeRegularPrice,
    grade.itemGradeLevel2Price,
    grade.itemGradeLevel3Price,
    grade.itemGradeLevel4Price,
  ];
  const { itemMinPrice, itemMaxPrice } = boundsOf(item, grade);
  const groups: Record<Section, () => MaybeFact[]> = {
    基本信息: () => [
      [$t({ defaultMessage: '商品名称' }), item.itemName],
      [$t({ defaultMessage: '商品代码' }), item.itemCode],
      [$t({ defaultMessage: '条码' }), item.itemBarcode],
      [$t({ defaultMessage: '规格' }), item.itemSpec],
      [$t({ defaultMessage: '产地' }), item.itemPlace],
      [$t({ defaultMessage: '类别' }), item.itemCategory],
      [$t({ defaultMessage: '部门' }), item.itemDepartment],
      [$t({ defaultMessage: '商品类型' }), itemTypes()[item.itemType ?? 0]],
    ],
    分级明细: () =>
      grade
        ? [
            [$t({ defaultMessage: '名称' }), grade.itemGradeName],
            [$t({ defaultMessage: '代码' }), grade.itemGradeCode],
            [$t({ defaultMessage: '条码' }), grade.itemGradeBarcode],
            [$t({ defaultMessage: '规格' }), grade.itemGradeSpec],
          ]
        : [],
    商品拓展属性: () =>
      Object.entries(isRecord(item.posItemMatrix) ? item.posItemMatrix : {}).flatMap(([id, value]): MaybeFact[] => {
        const [, digits] = /^itemExtend(\d)$/.exec(id) ?? [];
        const name = digits && item.posItemMatrix?.[`itemExtendName${digits}`];
        return name && typeof value === 'string' ? [[name, value]] : [];
      }),
    计量单位: () => [
      [$t({ defaultMessage: '基本单位' }), item.itemUnit],
      [$t({ defaultMessage: '采购单位' }), unitFact(item.itemPurchaseUnit, item.itemPurchaseRate, item.itemUnit)],
      [$t({ defaultMessage: '配送单位' }), unitFact(item.itemTransferUnit, item.itemTransferRate, item.itemUnit)],
      [$t({ defaultMessage: '批发单位' }), unitFact(item.itemWholesaleUnit, item.itemWholesaleRate, item.itemUnit)],
      [$t({ defaultMessage: '库存单位' }), unitFact(item.itemInventoryUnit, item.itemInventoryRate, item.itemUnit)],
    ],
    价格属性: () => [
      ...levels(
        gradePrices ?? [item.itemRegularPrice, item.itemLevel2Price, item.itemLevel3Price, item.itemLevel4Price],
      ),
      [$t({ defaultMessage: '最低售价' }), priced(itemMinPrice || undefined)],
      [$t({ defaultMessage: '最高售价' }), priced(itemMaxPrice || undefined)],
      [$t({ defaultMessage: '进货价' }), costed(purchasePriceText, item.itemCostPrice)],
    ],
    门店价格属性: () => [
      ...levels(
        gradePrices ?? [
          item.itemBranchSalePrice,
          item.itemBranchSalePrice2,
          item.itemBranchSalePrice3,
          item.itemBranchSalePrice4,
        ],
      ),
      [$t({ defaultMessage: '配送价' }), costed(transferPriceText, item.itemBranchTransferPrice)],
    ],
    其他属性: () => [
      ...recordStateFacts(item),
      [$t({ defaultMessage: '有效天数' }), item.itemValidPeriod || undefined],
    ],
  };
  return factSheet([[section, groups[section]()]])[0]?.facts ?? [];
}
