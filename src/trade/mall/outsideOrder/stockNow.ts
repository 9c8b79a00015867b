import { $t } from '#/services/text/intl';
import {
  fetchShopGoodsStock,
  type OmsShopGoods,
  type OmsStockGoods,
  shopGoods,
} from '#/trade/mall/outsideOrder/omsService';

const LIMIT = 100;

/** Finds goods by name and id, as the service only searches by name. */
async function findAgain<Row extends { id: number }>(
  { id }: Row,
  read: (paging: { page: number; per_page: number }) => Promise<{ data?: Row[] } | undefined>,
): Promise<Row | undefined> {
  for (let page = 1; ; page += 1) {
    const rows = (await read({ page, per_page: LIMIT }))?.data ?? [];
    const found = rows.find((row) => row.id === id);
    if (found || rows.length < LIMIT) return found;
  }
}

const orGone = <Row>(row: Row | undefined): Row => {
  if (!row) throw new Error($t({ defaultMessage: '商品已变化，请返回后刷新' }));
  return row;
};

/** Reads goods of a platform store again, whether they are on sale or not. */
export async function readShopGoods(store_id: number, goods: OmsShopGoods): Promise<OmsShopGoods> {
  const inState = (status: 10 | 20) =>
    findAgain(goods, (paging) => shopGoods({ ...paging, store_id, title: goods.title, status }));
  return orGone((await inState(10)) ?? (await inState(20)));
}

/** Reads the stock of goods in a store again. */
export const readStock = async (shop_id: number, goods: OmsStockGoods): Promise<OmsStockGoods> =>
  orGone(
    await findAgain(
      goods,
      async (paging) => (await fetchShopGoodsStock({ ...paging, shop_id, title: goods.title })).data,
    ),
  );
