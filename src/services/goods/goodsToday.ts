import type { GoodsQuery } from '#/services/goods/goodsService';
import { $t } from '#/services/text/intl';

type Search<Goods> = (keywords: string, page: number, limit: number, asked: GoodsQuery) => Promise<Goods[]>;

/** The goods of a line as they are today, by the lookup of its kind. `missing` is told where it finds none any more. */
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
