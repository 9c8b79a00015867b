import { confirmKnowing } from '#/documents/auditQuestion';
import type { Step } from '#/documents/steps';
import { changesIn } from '#/services/documents/changes';
import { $t } from '#/services/text/intl';
import { ALL_ROWS, zorvaneBranchProductPage } from '#/trade/mall/goods/zorvaneBranchProductService';
import { mayAdjustMallPrices, mayShelve, type PriceScope } from '#/trade/mall/priceOrder/priceOrder';
import { productDetailSave } from '#/trade/mall/priceOrder/priceOrderService';
import { askToReplace, type Edited, numberToSave, partOf, seeNow } from '#/trade/mall/stockChange';
import { confirmStockSync } from '#/trade/mall/stockSync';
import { setStoreStock, zorvaneInventoryPage } from '#/trade/mall/store/zorvaneInventoryService';
import { variantName } from '#/trade/mall/variantName';
import { newPrices } from '#/trade/till/newPrices';

/** A variant in one store. */
interface StoreVariant {
  branch_id: number;
  product_id: number;
  variant_id: number;
  product_name?: string;
  variant?: string;
  /** The price in the library. */
  variant_std_price?: number;
}

/** The fields that can be changed. */
interface StoreOffer {
  /** 0 means the price of the library. */
  std_price: number;
  isOnSale: boolean;
  /** The whole stock, including ordered goods. */
  amount: number;
  /** The ordered quantity. */
  locked: number;
}

export async function readOffer({ branch_id, variant_id }: StoreVariant): Promise<StoreOffer> {
  const asked = { ...ALL_ROWS, branch_ids: [branch_id], variant_ids: [variant_id] };
  const inState = (on_sale: boolean) => zorvaneBranchProductPage({ ...asked, on_sale, stop_sale: false });
  const [[sold], [unsold], [stock]] = await Promise.all([inState(true), inState(false), zorvaneInventoryPage(asked)]);
  const found = sold ?? unsold;
  if (!found) throw new Error($t({ defaultMessage: '商品已变化，请返回后刷新' }));
  return {
    std_price: found.std_price ?? 0,
    isOnSale: !!sold,
    amount: stock?.amount ?? 0,
    locked: stock?.lock_amount ?? 0,
  };
}

type EditedOffer = Edited<StoreOffer>;
const stockOf = (edited: EditedOffer) => partOf(edited, ({ amount }) => amount);

/** Returns the changes that are still to be saved: others, or an earlier try, may have made some of them. */
function changesOf({ opened, typed, now = opened }: EditedOffer) {
  const left = changesIn<StoreOffer>(now, changesIn<StoreOffer>(opened, typed));
  return { price: 'std_price' in left, sale: 'isOnSale' in left, stock: 'amount' in left };
}

/** Asks before a new price is saved, as buyers pay it at once. */
function confirmPrice(goods: StoreVariant, { typed, now }: EditedOffer): Promise<boolean> {
  const { variant_id: itemNum, product_name, variant, variant_std_price } = goods;
  const [before, price] = [now, typed].map((offer) => offer?.std_price || variant_std_price);
  const { warnings, facts } = newPrices([{ itemNum, itemName: variantName(product_name, variant), before, price }]);
  return confirmKnowing($t({ defaultMessage: '请确认是否保存?' }), {
    warnings: [$t({ defaultMessage: '保存后立即生效' }), ...warnings],
    facts,
  });
}

async function saveOffer(goods: StoreVariant, edited: EditedOffer): Promise<void> {
  const { typed } = edited;
  const { branch_id, product_id, variant_id } = goods;
  const { price, sale, stock } = changesOf(edited);
  const line = { detail_num: 0, product_id, variant_id };
  const inventory_amount = numberToSave(stockOf(edited));
  const order = { branches: [branch_id], effective_type: 'IMMEDIATE' as const };
  const goesOnSale = sale && typed.isOnSale;
  if (price || goesOnSale) {
    const scopes: PriceScope[] = [
      ...(price ? ['STD_PRICE' as const] : []),
      ...(goesOnSale ? ['IS_SALE' as const] : []),
    ];
    const details = [
      { ...line, ...(price && { std_price: typed.std_price }), ...(goesOnSale && { inventory_amount }) },
    ];
    await productDetailSave({ ...order, type: 'ON_SALE', scopes, details });
  }
  if (sale && !typed.isOnSale)
    await productDetailSave({
      ...order,
      type: 'OFF_SALE',
      scopes: ['IS_SALE'],
      details: [{ ...line, inventory_amount }],
    });
  // Putting goods on sale has also set their stock.
  if (stock && !goesOnSale) await setStoreStock(branch_id, goods, inventory_amount);
}

export const savingOffer = (goods: StoreVariant): Step<EditedOffer> => ({
  text: $t({ defaultMessage: '保存' }),
  // Changing the stock needs no right beyond that to this screen; prices and sale have their own.
  isOffered: ({ opened, typed }) =>
    (mayAdjustMallPrices() || typed.std_price === opened.std_price) &&
    (mayShelve() || typed.isOnSale === opened.isOnSale),
  checks: [
    seeNow(() => readOffer(goods)),
    (edited) => !changesOf(edited).price || confirmPrice(goods, edited),
    (edited) => askToReplace(stockOf(edited)),
    (edited) =>
      !changesOf(edited).stock ||
      confirmStockSync([{ product_id: goods.product_id, amount: edited.typed.amount }], [goods.branch_id]),
  ],
  act: (edited) => saveOffer(goods, edited),
});
