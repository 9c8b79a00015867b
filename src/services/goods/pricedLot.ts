import { getLotPrice, type LotPrice } from '#/services/goods/goodsService';
import type { LotRecord } from '#/services/goods/records';

type Asked = Omit<Parameters<typeof getLotPrice>[0], 'itemPriceDTOs'>;

/** Returns the lot with its price for the receiving branch or client, or unchanged if the back office knows none. */
export async function pricedLot(
  lot: LotRecord,
  asked: Asked,
  field: keyof LotPrice = 'itemTransferPrice',
): Promise<LotRecord> {
  const itemPriceDTOs = [{ itemNum: lot.itemNum, itemLotNumber: lot.lotNumber }];
  const [price] = (await getLotPrice({ itemPriceDTOs, ...asked })) ?? [];
  return price ? { ...lot, lotCostPrice: price[field] ?? lot.lotCostPrice, itemCostPrice: price.itemCostPrice } : lot;
}
