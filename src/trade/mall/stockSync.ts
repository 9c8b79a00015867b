import { confirm } from '#/components/overlay/ask';
import { mall } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import { ALL_ROWS } from '#/trade/mall/goods/zorvaneBranchProductService';
import { zorvaneInventoryPage } from '#/trade/mall/store/zorvaneInventoryService';
import { variantName } from '#/trade/mall/variantName';

/** Returns the names of goods whose stock follows the tills in these stores. */
const syncInventoryCheck = mall.postList<string, { product_ids: number[]; branch_ids: number[] }>(
  'syncinventory.checkproduct',
);

const MOST_NAMES = 3;

interface Stocked {
  product_id: number;
  /** The new stock of the stores. 0 needs no question. */
  amount?: number | null;
}

/** Asks before a stock is set that follows the tills. With `counts` the question says how many such goods there are. */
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

interface StockedVariant {
  variant_id: number;
  amount: number;
}

/**
 * Asks before goods are put on sale that some stores already have, as their stock is set, too. The mall doesn't tell
 * which store a stock belongs to.
 */
export async function confirmNewStock(lines: readonly StockedVariant[], branch_ids: number[]): Promise<boolean> {
  if (!lines.length) return true;
  const amounts = new Map(lines.map(({ variant_id, amount }) => [variant_id, amount]));
  const found = await zorvaneInventoryPage({ ...ALL_ROWS, branch_ids, variant_ids: [...amounts.keys()] });
  const replaced = found.filter(({ variant_id, amount }) => !!amount && amount !== amounts.get(variant_id));
  const [first] = replaced;
  if (!first) return true;
  const { product_name, variant, amount: now } = first;
  const example = $t(
    { defaultMessage: '{goods}已有库存{now}，将改为{amount}' },
    {
      goods: variantName(product_name, variant),
      now,
      amount: amounts.get(first.variant_id) ?? 0,
    },
  );
  return confirm(
    replaced.length > 1
      ? $t({ defaultMessage: '{example}，另有{count}处相同情况，是否继续？' }, { example, count: replaced.length - 1 })
      : $t({ defaultMessage: '{example}，是否继续？' }, { example }),
  );
}
