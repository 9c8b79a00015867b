import type { GoodsQuery } from '#/services/goods/goodsService';
import { $t } from '#/services/text/intl';

type Search<Goods> = (keywords: string, page: number, limit: number, asked: GoodsQuery) => Promise<Goods[]>;

/** Returns the current goods of a line, found by the lookup of its kind. Throws `missing` if they no longer exist. */
export async function goodsToday<Goods>(
  search: Search<Goods>,
  { itemNum }: { itemNum: number },
  asked: GoodsQuery,
  missing = $t({ defaultMessage: '未查询到相关商品' }),
): Promise<Goods> {
  const [goods] = await search(' ', 1, 1, { ...asked, itemNumString: String(itemNum) });
  if (!goods) throw new Error(missing);
  return goods;
}
