import type { DocumentCheck } from '#/documents/savedKind';
import { askEach } from '#/services/http/askEach';
import { $t } from '#/services/text/intl';
import { ALL_ROWS } from '#/trade/mall/goods/zorvaneBranchProductService';
import { PRICE_FIELDS } from '#/trade/mall/goods/zorvaneProduct';
import { getProducts } from '#/trade/mall/goods/zorvaneProductService';
import type { PriceOrderState } from '#/trade/mall/mallDrafts';
import { chosenKinds, type MallPriceLine, newPriceLine, pricesLeft } from '#/trade/mall/priceOrder/priceOrder';

/** Reads the line again, as a new order in this shop would have it. */
async function readLine({ variant_id, ...line }: MallPriceLine, branch_id: number): Promise<MallPriceLine | undefined> {
  const words = line.code || line.barcode || line.product_name;
  const asked = { ...ALL_ROWS, enable: true, variant_branch_hidden: true, branch_id, name_or_code_or_barcode: words };
  const found = (await getProducts(asked)).find(({ id }) => id === variant_id);
  return found && newPriceLine(found);
}

/**
 * Updates the old prices and those that the user hasn't set, as the order may be days old. Only for a single shop, as
 * several shops have no common prices.
 */
export const withPricesOfToday: DocumentCheck<PriceOrderState> = async (state) => {
  const { order } = state;
  const [shop, another] = order.branches;
  if (!shop || another || !chosenKinds(order).some(({ field }) => field)) return true;
  const gone: string[] = [];
  const asOfToday = async (line: MallPriceLine): Promise<MallPriceLine> => {
    const left = pricesLeft(order, line);
    const now = await readLine(line, shop.value);
    if (!now && left.length) gone.push(line.product_name);
    const before = PRICE_FIELDS.map((field) => `old_${field}` as const);
    return { ...line, ...(now && Object.fromEntries([...before, ...left].map((field) => [field, now[field]]))) };
  };
  const details = await askEach(order.details, asOfToday);
  const [name] = gone;
  if (name !== undefined) return $t({ defaultMessage: '“{name}”已不在商城销售，请移除' }, { name });
  return { doc: { ...state, order: { ...order, details } }, next: 'goOn' };
};
