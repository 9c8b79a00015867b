import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import type { LotRecord } from '#/services/goods/records';
import { $t } from '#/services/text/intl';
import { getLotWholesalePrice } from '#/trade/wholesale/wholesaleGoodsService';

type Buyer = Parameters<typeof getLotWholesalePrice>[1];

/** Returns the lot with the client's price. If the price can't be read, shows the error and returns undefined. */
export async function pricedForClient(
  { get }: { get: () => { order: Buyer } },
  lot: LotRecord,
): Promise<LotRecord | undefined> {
  try {
    return await during($t({ defaultMessage: '获取批次价格' }), getLotWholesalePrice(lot, get().order));
  } catch (error) {
    tellFailure(error);
  }
}
