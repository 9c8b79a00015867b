import type { GoodsBar, PosItemParam } from '#/services/goods/goodsInfo';
import { GRADED } from '#/services/goods/gradeOver';
import { $t } from '#/services/text/intl';
import { getCharLength } from '#/trade/goods/charLength';
import { barUnitCheck, firstOf, type GoodsCheck, kitCostCheck, remindCheck, validityCheck } from '#/trade/goods/checks';
import { PACKS } from '#/trade/goods/goodsUnits';
import { hasIllegalChars } from '#/trade/goods/illegalChars';
import type { GoodsDraft } from '#/trade/goods/record/goodsDraft';
import { COMBINED_GOODS } from '#/trade/goods/record/kitMembers';

type Bounds = Pick<GoodsDraft, 'itemRegularPrice' | 'itemMinPrice' | 'itemMaxPrice'>;

/** Checks the standard price against its limits. A missing limit or 0 means none. */
const boundChecks = ({ itemRegularPrice: price = 0, itemMinPrice, itemMaxPrice }: Bounds): GoodsCheck[] => [
  [!!itemMaxPrice && itemMaxPrice < price, $t({ defaultMessage: '最高售价设置有误，不能小于标准售价' })],
  [!!itemMinPrice && itemMinPrice > price, $t({ defaultMessage: '最低售价设置有误，不能大于标准售价' })],
];

export const boundProblem = (item: Bounds): string | undefined =>
  firstOf([
    ...boundChecks(item),
    [
      !!item.itemMinPrice && !!item.itemMaxPrice && item.itemMinPrice > item.itemMaxPrice,
      $t({ defaultMessage: '最低售价不能大于最高售价' }),
    ],
  ]);

const lengthChecks = (item: GoodsDraft): GoodsCheck[] => [
  [getCharLength(item.itemName) > 50, $t({ defaultMessage: '商品名称过长' })],
  [getCharLength(item.itemSpec) > 100, $t({ defaultMessage: '商品规格过长' })],
];

const characterChecks = (item: GoodsDraft): GoodsCheck[] => {
  const texts: [string | undefined, string][] = [
    [item.itemName, $t({ defaultMessage: '商品名称包含非法字符' })],
    [item.itemSpec, $t({ defaultMessage: '规格包含非法字符' })],
    [item.itemCode, $t({ defaultMessage: '商品代码包含非法字符' })],
    [item.itemBarcode, $t({ defaultMessage: '条码包含非法字符' })],
    [item.itemPinyin, $t({ defaultMessage: '速记码包含非法字符' })],
    [item.itemPlace, $t({ defaultMessage: '产地包含非法字符' })],
  ];
  return texts.map(([text, message]) => [hasIllegalChars(text ?? ''), message]);
};

const gradeCheck = ({ itemType, posItemGrades }: GoodsDraft): GoodsCheck => [
  itemType === GRADED && !posItemGrades?.length,
  $t({ defaultMessage: '分级明细必填' }),
];
const costCheck = ({ itemType, itemCostMode }: GoodsDraft) => kitCostCheck(itemType === COMBINED_GOODS, itemCostMode);
const unitsInBars = ({ itemEnableBarRate, itemBars = [] }: GoodsDraft) =>
  itemEnableBarRate ? itemBars.map(({ itemBarUnit }) => itemBarUnit) : [];

/** Returns why a record of head office can't be saved. */
export const recordProblem = (item: GoodsDraft): string | undefined =>
  firstOf([
    ...lengthChecks(item),
    [getCharLength(item.itemStorePlace) > 50, $t({ defaultMessage: '仓储位置过长' })],
    ...characterChecks(item),
    gradeCheck(item),
    barUnitCheck(unitsInBars(item), [item.itemUnit, ...PACKS.map((pack) => item[`item${pack}Unit`])]),
    ...boundChecks(item),
    costCheck(item),
    validityCheck(item.itemValidPeriod),
    remindCheck(item.itemRemindPeriod),
  ]);

/** Returns why the record can't become the template for new goods, which needs all units. */
export const modelProblem = (item: GoodsDraft): string | undefined =>
  firstOf([
    [PACKS.some((pack) => (item[`item${pack}Rate`] ?? 1) <= 0), $t({ defaultMessage: '单位换算率要大于0' })],
    [PACKS.some((pack) => !item[`item${pack}Unit`]), $t({ defaultMessage: '采购、库存、配送、批发等单位不能为空' })],
  ]);

/** Returns why an application can't be saved. */
export const goodsApplicationProblem = (item: GoodsDraft): string | undefined =>
  firstOf([
    ...lengthChecks(item),
    ...characterChecks(item),
    gradeCheck(item),
    costCheck(item),
    validityCheck(item.itemValidPeriod),
  ]);

/** Returns a message about the last required attribute without a value. */
export function missingAttribute(params: readonly PosItemParam[], values: GoodsDraft['posItemMatrix'] = {}) {
  const missing = params.findLast(({ id, itemExtendRequired }) => itemExtendRequired && !values[id]);
  if (!missing) return undefined;
  const { itemExtendName: name, itemExtendType: type } = missing;
  return !type || type === '文本'
    ? $t({ defaultMessage: '请输入{name}' }, { name })
    : $t({ defaultMessage: '请选择{name}' }, { name });
}

/** Returns the problem of the additional barcodes. */
export function goodsBarProblem(bars: readonly GoodsBar[], itemBarcode: string | undefined, haveUnits: boolean) {
  const codes = bars.map(({ itemBarCode }) => itemBarCode);
  const entries = bars.flatMap(({ itemBarCode, itemBarUnit, itemBarRate = 0 }): GoodsCheck[] => [
    [!itemBarCode, $t({ defaultMessage: '请输入条码' })],
    [haveUnits && !itemBarUnit, $t({ defaultMessage: '开启启用条码换算率时，请选择一品多码的单位' })],
    [!(itemBarRate > 0), $t({ defaultMessage: '换算率不正确' })],
  ]);
  return (
    firstOf([
      [
        codes.some((code) => code === (itemBarcode ?? '') && code !== ''),
        $t({ defaultMessage: '输入条码与商品条码{code}重复' }, { code: itemBarcode ?? '' }),
      ],
      [new Set(codes).size < codes.length, $t({ defaultMessage: '输入条码重复' })],
    ]) ?? entries.findLast(([fails]) => fails)?.[1]
  );
}
