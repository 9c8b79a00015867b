import { isGone, once } from '#/documents/takeOnce';
import type { CategoryRecord } from '#/services/goods/categoryTree';
import { fieldsToAsk } from '#/services/goods/goodsFields';
import { BRANCH_SALE_PRICES, goodsLookups } from '#/services/goods/goodsLookups';
import type { GoodsQuery } from '#/services/goods/goodsService';
import { backOffice } from '#/services/http/calls';
import { eitherRight, may, type Right } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { PosVariantNum } from '#/trade/till/posVariant';
import type {
  NoticeTime,
  PriceAdjustmentPhase,
  PriceLevel,
  ReturnType,
} from '#/trade/till/priceAdjustment/priceLevels';

const retail = backOffice('/vireon-retail/quorix.retail.business.', 'result');
const center = backOffice('/vireon-center/v2/basic', 'content');

const RIGHTS = { 查询: '商品调价单查看', 编辑: '商品调价单制单', 审核: '商品调价单审核' } as const;
type AdjustmentRight = keyof typeof RIGHTS;
/** Returns a right that any of these grants. */
const adjustmentRight = (...rights: AdjustmentRight[]): Right =>
  eitherRight(
    rights.map((right) => RIGHTS[right]),
    rights.map((right) => `经营管理-门店商品管理-商品调价-${right}`),
  );
export const mayAdjustPrices = (right: AdjustmentRight): boolean => may(adjustmentRight(right));

/** Field names of the prices in requests, by level. */
export const LEVEL_NAMES = {
  LEVEL_1: 'regular_price',
  LEVEL_2: 'level2_price',
  LEVEL_3: 'level3_price',
  LEVEL_4: 'level4_price',
  MIN: 'min_price',
  MAX: 'max_price',
} as const satisfies Record<PriceLevel, string>;
type PriceName = (typeof LEVEL_NAMES)[PriceLevel];
type Prices<Prefix extends string> = { [Name in `${Prefix}${'' | 'ori_'}${PriceName}`]?: number | null };

interface Head {
  branch_num: number;
  level: PriceLevel[];
  /** In server time, like `invalid_time`, which is empty for prices without an end. */
  effective_date: string;
  invalid_time: string;
  return_type: ReturnType;
  notice_time_types: NoticeTime[];
}

export type SentPriceLine = Prices<''> & { pos_variant_num: PosVariantNum };
export interface SentPriceAdjustment extends Head {
  /** Absent before the first save. */
  price_adjustment_fid?: string;
  applied_branch: number[];
  details: SentPriceLine[];
}

export interface SavedPriceLine extends Prices<'adjustment_detail_'> {
  pos_variant: {
    item_num: number;
    item_name: string;
    item_spec?: string;
    item_barcode?: string;
    item_unit?: string;
    pos_variant_num?: Partial<PosVariantNum>;
  };
  pos_images?: { pos_image_id: number; pos_image_url: string; pos_image_default?: boolean }[];
}
export interface SavedPriceAdjustment extends Partial<Head> {
  price_adjustment_fid: string;
  state: PriceAdjustmentPhase;
  /** The tills have received the prices. */
  price_adjustment_effective_flag?: boolean;
  applied_branch?: { branch_num: number; branch_name?: string }[];
  details?: SavedPriceLine[];
}

/** An adjustment in the list. Times are in server time. */
export interface ListedPriceAdjustment {
  price_adjustment_fid: string;
  state: PriceAdjustmentPhase;
  price_adjustment_effective_flag?: boolean;
  /** An empty list stands for all branches. */
  price_adjustment_applied_branch?: { branch_num: number; branch_name: string }[];
  price_adjustment_creator?: string;
  price_adjustment_create_time?: string;
  price_adjustment_auditor?: string;
  price_adjustment_audit_time?: string;
  price_adjustment_effective_date?: string;
  price_adjustment_invalid_time?: string;
  price_adjustment_return_type?: ReturnType;
  price_adjustment_print_count?: number;
}
export interface PriceAdjustmentQuery {
  page_number: number;
  page_size: number;
  date_type: string;
  /** The period of creation: `date` holds days, `date_times` holds server times. */
  date?: string[];
  date_times?: string[];
  applied_branch_nums: number[];
  departments: string[];
  states?: PriceAdjustmentPhase[];
  price_adjustment_fid: string;
  orders: { direction: string; property: string }[];
}
export const priceAdjustmentPage = retail.postList<ListedPriceAdjustment, PriceAdjustmentQuery>('priceadjustment.page');

type Numbered = Pick<SavedPriceAdjustment, 'price_adjustment_fid'>;
const asNumber = { write: (price_adjustment_fid: string): Numbered => ({ price_adjustment_fid }) };
const read = retail.get<SavedPriceAdjustment | undefined, string>('priceadjustment.read', asNumber);
export async function priceAdjustmentRead(number: string): Promise<SavedPriceAdjustment> {
  const found = await read(number);
  if (!found) throw new Error($t({ defaultMessage: '未查询到调价单{number}' }, { number }));
  return found;
}

/** The right to audit is enough, as an audit saves first. */
export const priceAdjustmentSave = retail.post<string | number, SentPriceAdjustment>('priceadjustment.save', {
  right: adjustmentRight('编辑', '审核'),
});

/** A running promotion for one of the goods. */
export interface PriceConflict {
  item_name: string;
  policy_type: string;
  policy_no: string;
  regular_price: number;
  special_price: number;
  pos_variant_num: PosVariantNum;
}
export const policyPriceAdjustmentCheckPolicy = retail.postList<
  PriceConflict,
  { applied_branch_nums: number[]; details: (PosVariantNum & { regular_price?: number | null })[] }
>('policy.priceadjustmentcheckpolicy');

const isIn = (phase: PriceAdjustmentPhase) => async (number: string) =>
  (await priceAdjustmentRead(number)).state === phase;

export const priceAdjustmentAudit = once(
  retail.post<unknown, { price_adjustment_fid: string; login_branch_num: number }>('priceadjustment.audit', {
    right: adjustmentRight('审核'),
  }),
  ({ price_adjustment_fid }) => isIn('AUDITED')(price_adjustment_fid),
);
/** Sends the new prices to the tills. */
export const priceAdjustmentBatchApplyV2 = once(
  retail.post<unknown, string>('priceadjustment.batchapply.v2', {
    right: adjustmentRight('审核'),
    write: (price_adjustment_fid) => ({ apply_list: [{ price_adjustment_fid, pos_broadcast_flag: true }] }),
  }),
  async (number) => !!(await priceAdjustmentRead(number)).price_adjustment_effective_flag,
);
/** Sends new prices to the tills, by the first form of the call. @public */
export const priceAdjustmentBatchApply = retail.post<unknown, Record<string, unknown>>('priceadjustment.batchapply', {
  right: adjustmentRight('审核'),
});
export const priceAdjustmentInvalid = once(
  retail.post<unknown, string>('priceadjustment.invalid', { ...asNumber, right: adjustmentRight('审核') }),
  isIn('CANCELED'),
);
export const priceAdjustmentDelete = once(
  retail.post<unknown, string>('priceadjustment.delete', { ...asNumber, right: adjustmentRight('编辑') }),
  isGone(read),
);

/** The prices of a product at one branch. */
interface BranchPrices {
  branchNum: number;
  branchName: string;
  storeMatrixRegularPrice?: number;
  storeMatrixLevel2Price?: number;
  storeMatrixLevel3Price?: number;
  storeMatrixLevel4Price?: number;
}
export const getBranchPrices = center.postList<
  BranchPrices,
  { itemNum: number; itemGradeNum?: number; branchNums: string }
>('/itemBranch/price');

const priced: GoodsQuery = { queryBranchSalePrice: true, queryItemImage: true, queryItemHasMatrix: true };

/** Reads the categories of goods with a price. The parameters are those of the goods search. */
export const priceItemCategory = center.postList<CategoryRecord, GoodsQuery>('/priceItemCategory', {
  write: (query) => ({ ...priced, ...query }),
});

/** Searches for goods with their prices at one branch and the limits of their records. */
export const adjustableGoods = goodsLookups({
  defaults: { ...priced, filterItemTypeQuery: '11', queryFindItemGrade: true },
  extra: [
    'posImageDTOS',
    ...BRANCH_SALE_PRICES,
    'itemMaxPrice',
    'itemMinPrice',
    'posItemMatrix',
    ...fieldsToAsk('adjustPrice'),
  ].join(','),
});
