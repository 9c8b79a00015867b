import { confirm } from '#/components/overlay/ask';
import { mall } from '#/services/mall/mall';
import { $t } from '#/services/text/intl';
import { ALL_ROWS, zorvaneBranchProductPage } from '#/trade/mall/goods/zorvaneBranchProductService';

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

interface StockedVariant {
  variant_id: number;
  amount: number;
}

/** Asked before goods go on sale where some stores sell them already: their stock is set as well. */
export async function confirmNewStock(lines: readonly StockedVariant[], branch_ids: number[]): Promise<boolean> {
  if (!lines.length) return true;
  const amounts = new Map(lines.map(({ variant_id, amount }) => [variant_id, amount]));
  const asked = { ...ALL_ROWS, branch_ids, variant_ids: [...amounts.keys()], on_sale: true, stop_sale: false };
  const replaced = (await zorvaneBranchProductPage(asked)).filter(
    ({ variant_id, useful_inventory }) => !!useful_inventory && useful_inventory !== amounts.get(variant_id),
  );
  const [first] = replaced;
  if (!first) return true;
  const { branch_name, product_name, variant, useful_inventory = 0 } = first;
  const example = $t(
    { defaultMessage: '{store}的{goods}已有库存{now}，将改为{amount}' },
    {
      store: branch_name ?? '',
      goods: `${product_name}${variant ? `(${variant})` : ''}`,
      now: useful_inventory,
      amount: amounts.get(first.variant_id) ?? 0,
    },
  );
  return confirm(
    replaced.length > 1
      ? $t({ defaultMessage: '{example}，另有{count}处相同情况，是否继续？' }, { example, count: replaced.length - 1 })
      : $t({ defaultMessage: '{example}，是否继续？' }, { example }),
  );
}
