import { pickFrom } from '#/components/picker/pickFrom';
import type { Params } from '#/screens/vio/assemble-split/goods';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';

/** Lets the user choose a product for an order of kits, with its lot if it needs one. */
export const pickAssemblyGoods = (
  order: Params['order'],
): Promise<[goods: GoodsRecord, lotItem?: LotRecord] | undefined> => pickFrom('vio/assemble-split/goods', { order });
