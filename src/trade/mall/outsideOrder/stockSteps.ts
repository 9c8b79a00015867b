import type { Step } from '#/documents/steps';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { EDIT_PLATFORM_STOCK, type OmsStockGoods, updateShopGoodsStock } from '#/trade/mall/outsideOrder/omsService';
import { readStock } from '#/trade/mall/outsideOrder/stockNow';
import { askToReplace, type Edited, numberToSave, partOf, seeNow } from '#/trade/mall/stockChange';

const mayEdit = () => may(EDIT_PLATFORM_STOCK);

/** Enough stock for platforms to go on selling until it is counted. */
const FULL = 1000;

/** Gives several goods the same stock: none, or plenty. */
const filling =
  (text: () => string, vio_stock: number) =>
  (shop_id: number, after: () => void): Step<readonly OmsStockGoods[]> => ({
    text: text(),
    isOffered: mayEdit,
    act: (goods) => updateShopGoodsStock({ shop_id, vio_stock, spec_ids: goods.map(({ spec_id }) => spec_id) }),
    after,
  });
export const sellingOut = filling(() => $t({ defaultMessage: '沽清' }), 0);
export const fillingUp = filling(() => $t({ defaultMessage: '置满' }), FULL);

/** The numbers that can be typed. A missing one isn't sent, as 0 would end the sale. */
type TypedStock = Pick<OmsStockGoods, 'vio_stock' | 'safe_stock'>;
export const typedOf = ({ vio_stock, safe_stock }: OmsStockGoods): TypedStock => ({ vio_stock, safe_stock });

export const savingStock = (shop_id: number, goods: OmsStockGoods): Step<Edited<TypedStock>> => ({
  text: $t({ defaultMessage: '保存' }),
  isOffered: mayEdit,
  checks: [
    seeNow(async () => typedOf(await readStock(shop_id, goods))),
    (edited) => askToReplace(partOf(edited, ({ vio_stock = 0 }) => vio_stock)),
  ],
  act: (edited) =>
    updateShopGoodsStock({
      shop_id,
      vio_stock: numberToSave(partOf(edited, ({ vio_stock }) => vio_stock)),
      safe_stock: numberToSave(partOf(edited, ({ safe_stock }) => safe_stock)),
      spec_ids: [goods.spec_id],
    }),
});
