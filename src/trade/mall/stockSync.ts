import { confirm } from '#/components/overlay/ask';
import { mall } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';

/** The names of those goods whose stock follows the tills in these stores. */
const syncInventoryCheck = mall.postList<string, { product_ids: number[]; branch_ids: number[] }>(
  'syncinventory.checkproduct',
);

const MOST_NAMES = 3;

interface Stocked {
  product_id: number;
  /** What the stores will have. None is never asked about. */
  amount?: number | null;
}

/** Asked before a stock is set that follows the tills, wherever that is done. `counts` says how many such goods there are. */
export async function confirmStockSync(
  lines: readonly Stocked[],
  branch_ids: number[],
  { counts = false } = {},
): Promise<boolean> {
  const product_ids = [...new Set(lines.filter(({ amount }) => (amount ?? 0) > 0).map(({ product_id }) => product_id))];
  const names = product_ids.length ? await syncInventoryCheck({ product_ids, branch_ids }) : [];
  if (!names.length) return true;
  const goods = names.slice(0, MOST_NAMES).join(',');
  const question =
    counts && names.length > MOST_NAMES
      ? $t(
          { defaultMessage: '{goods}等{count}个商品已开启库存同步，是否继续调整商品库存' },
          { goods, count: names.length },
        )
      : $t({ defaultMessage: '{goods}已开启库存同步，是否继续调整商品库存' }, { goods });
  return confirm(question);
}
