import { type GoodsQuery, getItemsByField } from '#/services/commonService/goods';
import type { GoodsRecord } from '#/services/goods/records';

const FIELDS = [
  'itemOutTax',
  'itemInTax',
  'itemRemindPeriod',
  'itemMemo',
  'itemMaxPrice',
  'itemMinPrice',
  'itemBrand',
  'posItemMatrix',
  'itemNoteInfo',
  'itemFixAssistWholesalePrice',
  'itemFixAssistTransferPrice',
];

/** One goods with all that a screen about it shows; nothing when there is none. */
export async function getFullItemDetail(query: GoodsQuery, extra: string[] = []): Promise<GoodsRecord | undefined> {
  const wanted = {
    querySaleCommission: true,
    queryKit: true,
    offset: 0,
    limit: 1,
    queryItemImage: true,
    queryItemHasMatrix: true,
    ...query,
  };
  const fields = [...new Set([...FIELDS, 'posImageDTOS', ...extra])];
  return (await getItemsByField(' ', wanted, fields.join(',')))[0];
}
