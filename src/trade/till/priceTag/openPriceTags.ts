import { navigate } from '#/services/navigation/rootNavigation';
import { toPriceTagLine } from '#/trade/till/priceTag/priceTagGoods';
import type { TakeGoods } from '#/trade/till/TillGoodsRow';

/** Opens the tags of a pressed or scanned product, for printing or for a request. */
export const openPriceTags: TakeGoods = async (goods, code) => {
  const item = await toPriceTagLine(goods, code);
  if (item) navigate('retail/pos-price-tag/detail', { item, checkGoods: true });
};
