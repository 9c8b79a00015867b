import { confirm } from '#/components/overlay/ask';
import { alike } from '#/documents/alike';
import { member } from '#/documents/attempt';
import type { SavedKind } from '#/documents/savedKind';
import type { Attempt } from '#/services/documents/orderFields';
import { $t } from '#/services/text/intl';
import {
  findCarriesOfDay,
  type StockCarryForm,
  type StockCarryOrder,
  updateInventoryBusiness,
} from '#/trade/stock/carry/stockCarryService';

/** A carry-forward that is being created or edited. */
export interface EditedCarry {
  order: StockCarryForm;
  attempt?: Attempt;
}

/** How a carry-forward is saved. It has no request id, so after a lost reply it is found by branch and day. */
export const carryKind: SavedKind<EditedCarry, StockCarryOrder> = {
  number: {
    get: ({ order: { stockCarryId } }) => (stockCarryId ? String(stockCarryId) : undefined),
    set: ({ order, ...edited }, number) => ({
      ...edited,
      order: { ...order, stockCarryId: number ? Number(number) : undefined },
    }),
  },
  attempt: member('attempt'),
  checks: [
    ({ order: { stockCarryStatus } }) =>
      stockCarryStatus === undefined || confirm($t({ defaultMessage: '确认修改结转单据？' })),
  ],
  send: ({ order }) => updateInventoryBusiness(order),
  numberIn: ({ stockCarryId }) => stockCarryId,
  recall: async (number, { order }) =>
    (await findCarriesOfDay(order)).find(({ stockCarryId }) => String(stockCarryId) === number),
  find: async ({ order }) => alike(await findCarriesOfDay(order), 'stockCarryId', {}, 'stockCarryCreator'),
};
