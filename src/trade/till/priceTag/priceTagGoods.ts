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

/**
 * Returns the parameters for goods with tags at the user's branch, without those that the user's switches leave out.
 */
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

/** Searches for goods with price tags. */
export const priceTagGoods = {
  ...lookups,
  getItemByScan: (code: string) => lookups.getItemByScan(code, {}, 'posItemGrades'),
};

/** Returns one tag of a product or of the chosen grade, or nothing when the user cancels. */
export async function toPriceTagLine(item: GoodsRecord, code?: string): Promise<PriceTagLine | undefined> {
  const picked = await pickGrade(item, {
    branchNum: getSession().user.branchNum,
    code,
    takesPlain: true,
    refuse: ({ itemGradeSaleCeaseFlag, itemGradeName: name }) =>
      itemGradeSaleCeaseFlag ? $t({ defaultMessage: '商品[{name}]已停售' }, { name }) : undefined,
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

/** Tags with their goods. `item` is absent if the goods have no tags any more. */
export interface TagGoods extends WantedTags {
  item?: GoodsRecord;
  gradeItem?: GoodsGrade;
}

/** Reads the current goods with the prices of the branch, as the list of tags may hold older prices. */
export async function readTagGoods(branchNum: number, tags: readonly WantedTags[]): Promise<TagGoods[]> {
  if (!tags.length) return [];
  const graded = [...new Set(tags.flatMap(({ itemNum, itemGradeNum }) => (itemGradeNum ? itemNum : [])))];
  const [found, ...grades] = await Promise.all([
    lookups.searchItems(' ', 1, 1_000_000, {
      // The user's filters only apply to lists for choosing goods.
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

/** Throws if tags are missing, as each missing tag would leave a wrong price on the shelf. */
export function refuseMissing(tags: readonly TagGoods[], isThere: (tag: TagGoods) => boolean): void {
  const missing = tags.filter((tag) => !isThere(tag));
  if (!missing.length) return;
  const names = missing.map(nameOfTag).join($t({ defaultMessage: '、' }));
  throw new Error($t({ defaultMessage: '下列商品没有价签数据：{names}' }, { names }));
}

/** Returns the goods in the form of the label printer. */
export function toLabelGoods(tags: readonly TagGoods[]): LabelGoods[] {
  refuseMissing(tags, ({ item }) => !!item);
  return tags.map(({ item, gradeItem, copies }) => ({ item: item!, gradeItem, itemAmount: copies }));
}

export const isAmong =
  (prepared: readonly { itemNum?: number; itemGradeNum?: number }[]) =>
  (tag: WantedTags): boolean =>
    prepared.some(({ itemNum = 0, itemGradeNum }) => lineKey({ itemNum, itemGradeNum }) === lineKey(tag));
