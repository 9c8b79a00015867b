import type { OrderLine } from '#/services/goods/records';
import { quotient } from '#/services/numbers/round';

type Counted = Pick<OrderLine, 'itemUseUnit' | 'itemAssistUnit' | 'itemUseQty' | 'itemQty' | 'itemUseRate'>;

/** A line counted in its assist unit is saved with the rate that it really has; one without a quantity keeps its own. */
export const assistQuantity = ({ itemUseUnit, itemAssistUnit, itemUseQty, itemQty, itemUseRate }: Counted) =>
  itemAssistUnit && itemUseUnit === itemAssistUnit
    ? { itemAssistQty: itemUseQty, itemUseRate: itemUseQty ? quotient(itemQty, itemUseQty) : itemUseRate }
    : {};
