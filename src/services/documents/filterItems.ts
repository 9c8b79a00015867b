import { bearsCode } from '#/services/goods/barcode';
import type { GoodsRecord } from '#/services/goods/records';
import { wordsIn } from '#/services/text/mentions';

/** The fields that a search on the device compares. */
type Searchable = Partial<
  Pick<GoodsRecord, 'itemName' | 'itemCode' | 'itemPinyin' | 'itemBarcode' | 'itemBarcodes'>
> & {
  wmsBarcode?: string;
};

const matches = (item: Searchable, keyword: string): boolean =>
  [item.itemName, item.itemCode, item.itemBarcode].some((text) => text?.includes(keyword)) ||
  !!item.itemPinyin?.toLowerCase().includes(keyword.toLowerCase()) ||
  [item.itemBarcodes, item.wmsBarcode].some((codes) => bearsCode(codes, keyword));

/**
 * Narrows lines or goods on the device to those that match all words of a search text. `decide` may overrule each match,
 * to accept part of a warehouse barcode for example.
 */
export function filterItemsByKeywords<Item extends Searchable>(
  items: Item[],
  keyword: string,
  decide: (item: Item, matched: boolean) => boolean = (_, matched) => matched,
): Item[] {
  const words = wordsIn(keyword);
  const isFound = (item: Item) => words.every((word) => matches(item, word));
  return items.filter((item) => decide(item, isFound(item)));
}
