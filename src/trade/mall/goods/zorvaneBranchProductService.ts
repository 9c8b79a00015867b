import { type MallOption, type MallPaging, type MallSort, mall } from '#/services/mall/mall';
import type { MallMedia } from '#/trade/mall/media/uploads';

/** A variant as one store carries it. */
export interface ZorvaneBranchProduct {
  branch_id: number;
  branch_name?: string;
  product_id: number;
  variant_id: number;
  product_name: string;
  variant?: string;
  /** 0 means the price of the library. */
  std_price?: number | null;
  variant_std_price?: number;
  useful_inventory?: number;
  sold_amount?: number;
  variant_image?: MallMedia;
  images?: MallMedia[] | null;
}

interface StoreGoodsQuery extends MallPaging {
  branch_ids?: number[];
  product_name?: string;
  orders?: MallSort;
  /** Whether the store sells it now. */
  on_sale?: boolean;
  stop_sale?: boolean;
  product_group_ids?: number[];
  variant_ids?: number[];
}

/** Asks for all rows on one page. */
export const ALL_ROWS = { page_number: 1, page_size: 99_999 };

export const zorvaneBranchProductPage = mall.postList<ZorvaneBranchProduct, StoreGoodsQuery>(
  'productvariantbranch.page',
);

/** Returns the stores of the goods that were found, each of them once. */
export async function zorvaneBranchProductPageList(query: StoreGoodsQuery): Promise<MallOption[]> {
  const names = new Map<number, string>();
  for (const { branch_id, branch_name = '' } of await zorvaneBranchProductPage(query))
    if (branch_id && !names.has(branch_id)) names.set(branch_id, branch_name);
  return [...names].map(([value, label]) => ({ value, label }));
}
