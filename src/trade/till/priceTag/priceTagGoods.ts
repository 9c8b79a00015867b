import type { LabelGoods } from '#/devices/labels/legacyPriceTag';
import { lineKey } from '#/services/documents/lineKey';
import { BRANCH_SALE_PRICES, goodsLookups } from '#/services/goods/goodsLookups';
import { type GoodsQuery, getGradeItem } from '#/services/goods/goodsService';
import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { pickGrade } from '#/trade/goods/pickGrade';
import { type GoodsSwitches, switchedGoodsQuery } from '#/trade/till/goodsSwitches';
import type { PriceTagLine } from '#/trade/till/priceTag/priceTagDraft';
import type { WantedTags } from '#/trade/till/priceTag/priceTagRequest';

export const priceTagSwitches: GoodsSwitches = {
  ingredients: 'priceTagFilterComponentGoods',
  ceased: 'priceTagFilterSaleCrease',
};

/** What the user's branch has tags for, without the goods that the user has switched off. */
function priceTagGoodsFilter(): GoodsQuery {
  const { preferences, user } = getSession();
  return {
    ...switchedGoodsQuery(priceTagSwitches, preferences),
    ignoreItemTypes: preferences.priceTagFilterSaleCrease ? '9' : undefined,
    branchNum: user.branchNum,
    itemDepartment: user.appUserDepartment,
  };
}

const lookups = goodsLookups({
  defaults: {
    queryBranchSalePrice: true,
    queryItemImage: true,
    filterItemPriceTagFlag: true,
    queryFindItemGrade: true,
  },
  extra: ['posImageDTOS', ...BRANCH_SALE_PRICES, 'itemBars', 'itemPlace', 'itemValidPeriod'].join(),
  scope: priceTagGoodsFilter,
  scanFixed: {},
});

/** Goods that have price tags. */
export const priceTagGoods = {
  ...lookups,
  getItemByScan: (code: string) => lookups.getItemByScan(code, {}, 'posItemGrades'),
};

/** A grade may have a mark of its own at the branch, which counts before that of its record. */
const isCeased = (grade: GoodsGrade & { itemSaleCeaseFlag?: boolean | null }): boolean =>
  !!(grade.itemSaleCeaseFlag ?? grade.itemGradeSaleCeaseFlag);

/** One tag of a product, or of the grade that the user chooses. Nothing where none was chosen. */
export async function toPriceTagLine(item: GoodsRecord, code?: string): Promise<PriceTagLine | undefined> {
  const picked = await pickGrade(item, {
    branchNum: getSession().user.branchNum,
    code,
    takesPlain: true,
    refuse: (grade) =>
      isCeased(grade) ? $t({ defaultMessage: '商品[{name}]已停售' }, { name: grade.itemGradeName }) : undefined,
  });
  if (!picked) return undefined;
  const { grade: gradeItem } = picked;
  return {
    itemNum: item.itemNum,
    itemGradeNum: gradeItem?.itemGradeNum,
    itemName: gradeItem?.itemGradeName ?? item.itemName,
    itemAmount: 1,
    item,
    gradeItem,
    posImageDTOS: item.posImageDTOS,
  };
}

/** Tags with their goods. Goods that have no tags any more are missing. */
export interface TagGoods extends WantedTags {
  item?: GoodsRecord;
  gradeItem?: GoodsGrade;
}

/** The goods as they are now, with the prices of the branch: a list of tags may be older than its prices. */
export async function readTagGoods(branchNum: number, tags: readonly WantedTags[]): Promise<TagGoods[]> {
  if (!tags.length) return [];
  const graded = [...new Set(tags.flatMap(({ itemNum, itemGradeNum }) => (itemGradeNum ? itemNum : [])))];
  const [found, ...grades] = await Promise.all([
    lookups.searchItems(' ', 1, 1_000_000, {
      // The user's own filters count only in lists that goods are chosen from.
      filterItemTypeQuery: '11',
      filterType: undefined,
      ignoreItemTypes: undefined,
      branchNum,
      itemNumString: [...new Set(tags.map(({ itemNum }) => itemNum))].join(),
    }),
    ...graded.map((itemNum) => getGradeItem(itemNum, branchNum)),
  ]);
  return tags.map((tag) => {
    const gradeItem = grades[graded.indexOf(tag.itemNum)]?.find(
      ({ itemGradeNum }) => itemGradeNum === tag.itemGradeNum,
    );
    const isThere = !tag.itemGradeNum || gradeItem;
    return { ...tag, gradeItem, item: isThere ? found.find(({ itemNum }) => itemNum === tag.itemNum) : undefined };
  });
}

export const nameOfTag = ({ item, gradeItem, itemNum }: TagGoods): string =>
  gradeItem?.itemGradeName ?? item?.itemName ?? String(itemNum);

/** One missing tag is one wrong price on the shelf, so all are there or none is printed. */
export function refuseMissing(tags: readonly TagGoods[], isThere: (tag: TagGoods) => boolean): void {
  const missing = tags.filter((tag) => !isThere(tag));
  if (!missing.length) return;
  const names = missing.map(nameOfTag).join($t({ defaultMessage: '、' }));
  throw new Error($t({ defaultMessage: '下列商品没有价签数据：{names}' }, { names }));
}

/** What a label printer needs of them. */
export function toLabelGoods(tags: readonly TagGoods[]): LabelGoods[] {
  refuseMissing(tags, ({ item }) => !!item);
  return tags.map(({ item, gradeItem, copies }) => ({ item: item!, gradeItem, itemAmount: copies }));
}

export const isAmong =
  (prepared: readonly { itemNum?: number; itemGradeNum?: number }[]) =>
  (tag: WantedTags): boolean =>
    prepared.some(({ itemNum = 0, itemGradeNum }) => lineKey({ itemNum, itemGradeNum }) === lineKey(tag));
