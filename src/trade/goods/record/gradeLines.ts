import type { GoodsInfoItem } from '#/services/goods/goodsInfo';
import { $t } from '#/services/text/intl';
import { firstOf } from '#/trade/goods/checks';
import type { GoodsDraft, GoodsOpened, GradeLine } from '#/trade/goods/record/goodsDraft';

export const gradeNames = (): Record<number, string> => ({
  1: $t({ defaultMessage: '精品' }),
  2: $t({ defaultMessage: '一级' }),
  3: $t({ defaultMessage: '二级' }),
  4: $t({ defaultMessage: '三级' }),
  5: $t({ defaultMessage: '残次' }),
});

type Goods = Partial<Omit<GoodsInfoItem, 'posItemGrades'>>;

/** Returns data of the goods under the field names of a grade. */
const mirrored = (item: Goods) => ({
  itemGradeCode: item.itemCode ?? '',
  itemGradeName: item.itemName ?? '',
  itemGradeBarcode: item.itemBarcode,
  itemGradePinyin: item.itemPinyin,
  itemGradeSpec: item.itemSpec,
  itemGradeUnit: item.itemUnit,
  itemGradeRegularPrice: item.itemRegularPrice,
  itemGradeLevel2Price: item.itemLevel2Price,
  itemGradeLevel3Price: item.itemLevel3Price,
  itemGradeLevel4Price: item.itemLevel4Price,
  itemGradeChangePriceFlag: item.itemPosChangePriceFlag,
  itemGradeSaleCeaseFlag: item.itemSaleCeaseFlag,
  itemGradeDiscounted: item.itemDiscounted,
  itemGradePointActived: item.itemPointActived,
  itemGradeWeightFlag: item.itemWeightFlag,
});

/** Returns the grade for the product itself. */
export const defaultGrade = (item: Goods): GradeLine => ({
  ...mirrored(item),
  itemNum: item.itemNum,
  itemGradeDefault: true,
  itemGradeType: 1,
  itemGradeRate: 1,
  itemGradePackageActived: item.itemPackageActived,
});

/** Returns a new grade with the data of its goods, on the first unused level. */
export function newGrade(item: GoodsDraft, grades: readonly GradeLine[], codes: Partial<GradeLine>): GradeLine {
  const levels = Object.keys(gradeNames()).map(Number);
  return {
    ...mirrored(item),
    itemGradeName: '',
    itemGradePinyin: '',
    itemGradeBarcode: '',
    ...codes,
    itemGradeType: levels.find((level) => grades.every(({ itemGradeType }) => itemGradeType !== level)),
    itemGradeRate: 1,
  };
}

/**
 * Returns the grades for a copy of the goods, without their numbers, codes and barcodes. The default grade uses those
 * of the goods.
 */
export const gradesLike = (goods: GoodsOpened): GradeLine[] | undefined =>
  goods.posItemGrades?.map(({ itemGradeNum: _, itemNum: __, ...line }) => ({
    ...line,
    itemGradeCode: (line.itemGradeDefault && goods.itemCode) || '',
    itemGradeBarcode: line.itemGradeDefault ? goods.itemBarcode : undefined,
    itemGradeBarcodes: undefined,
  }));

/** Adds the numbers of the saved record to new grades. The back office assigns missing codes. */
export const numberedGrades = (grades: GradeLine[] | undefined, saved: readonly GradeLine[] = []) =>
  grades?.map((line) => {
    const isSame = ({ itemGradeCode, itemGradeName }: GradeLine) =>
      itemGradeName === line.itemGradeName && (!line.itemGradeCode || itemGradeCode === line.itemGradeCode);
    return line.itemGradeNum ? line : { ...line, itemGradeNum: saved.find(isSame)?.itemGradeNum };
  });

/** Updates the default grade with the data of its goods. */
export function withDefaultGrade(draft: GoodsDraft): GoodsDraft {
  const grades = draft.posItemGrades ?? [];
  const line = grades.find(({ itemGradeDefault }) => itemGradeDefault);
  if (!line) return draft;
  const facts = mirrored(draft);
  const isSame = Object.entries(facts).every(([field, value]) => line[field as keyof GradeLine] === value);
  if (isSame) return draft;
  return { ...draft, posItemGrades: [{ ...line, ...facts }, ...grades.filter((other) => other !== line)] };
}

/** Copies the prices of a supermarket's default grade to the goods. */
export function withGradePrices(draft: GoodsDraft, isSupermarket: boolean): GoodsDraft {
  const line = isSupermarket && draft.posItemGrades?.find(({ itemGradeDefault }) => itemGradeDefault);
  return line
    ? {
        ...draft,
        itemRegularPrice: line.itemGradeRegularPrice,
        itemLevel2Price: line.itemGradeLevel2Price,
        itemLevel3Price: line.itemGradeLevel3Price,
        itemLevel4Price: line.itemGradeLevel4Price,
      }
    : draft;
}

interface GradeContext {
  goods: Goods;
  /** The other grades of the product. */
  others: readonly GradeLine[];
  /** Supermarkets identify grades by their rate, other shops by their level. */
  isSupermarket: boolean;
}

/** Returns why a grade can't be stored. */
export function gradeProblem(line: GradeLine, { goods, others, isSupermarket }: GradeContext): string | undefined {
  if (line.itemGradeDefault) return undefined;
  const { itemGradeType, itemGradeName: name, itemGradeCode: code } = line;
  const shared = (field: keyof GradeLine) => others.some((other) => other[field] === line[field]);
  return firstOf([
    [
      !isSupermarket && shared('itemGradeType'),
      $t({ defaultMessage: '分级{level}已存在' }, { level: gradeNames()[itemGradeType ?? 0] ?? '' }),
    ],
    [shared('itemGradeName'), $t({ defaultMessage: '名称{name}已存在' }, { name })],
    // Grades without a code get one when they are saved.
    [!!code && shared('itemGradeCode'), $t({ defaultMessage: '代码{code}明细已存在' }, { code })],
    [!!code && code === goods.itemCode, $t({ defaultMessage: '代码{code}商品已存在' }, { code })],
  ]);
}

/** Returns the problem of a supermarket's grade, which has its own rate and price. */
export function gradeRateProblem({ itemGradeDefault, itemGradeRate = 0, itemGradeRegularPrice }: GradeLine) {
  if (itemGradeDefault) return undefined;
  if (itemGradeRate <= 0) return $t({ defaultMessage: '换算率必须大于0' });
  if (itemGradeRate !== 1 && !itemGradeRegularPrice)
    return $t({ defaultMessage: '换算率不为1的时候，分级明细标准售价不允许为0' });
  return undefined;
}

/** Returns the code, or the next free one with its leading zeros. Returns an empty text without a code. */
export function freeCode(code: string, taken: readonly (string | undefined)[]): string {
  if (!/^\d+$/.test(code)) {
    let [free, next] = [code, 2];
    while (code && taken.includes(free)) free = `${code}-${next++}`;
    return free;
  }
  const zeros = /^0*/.exec(code)![0];
  let free = code;
  while (taken.includes(free)) free = `${zeros}${BigInt(free) + 1n}`;
  return free;
}
