import type { Step } from '#/documents/steps';
import { changesIn } from '#/services/documents/changes';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import type { MallProductRow, ZorvaneStockDetail } from '#/trade/mall/goods/zorvaneProduct';
import {
  EDIT_GOODS,
  enableInventorySave,
  inventoryOrderDetailInit,
  inventoryOrderSave,
} from '#/trade/mall/goods/zorvaneProductService';
import { askToReplace, type Edited, partOf, seeNow } from '#/trade/mall/stockChange';

/** The stock of goods that all shops sell from together. */
export interface TotalStock {
  /** False when every shop has its own stock. */
  isOn: boolean;
  rows: ZorvaneStockDetail[];
}

export async function readTotalStock({ variants }: MallProductRow): Promise<TotalStock> {
  const rows = await inventoryOrderDetailInit({ variant_ids: (variants ?? []).map(({ id }) => id) });
  return { rows, isOn: rows.some(({ variant_inventory }) => variant_inventory) };
}

const amountsIn = ({ rows }: TotalStock): Record<number, number> =>
  Object.fromEntries(rows.map(({ variant_id, inventory_amount }) => [variant_id, inventory_amount]));

/** Returns the rows with a changed stock, each as it was opened, as typed and as it is now. */
function changedRows(edited: Edited<TotalStock>) {
  const amounts = partOf(edited, amountsIn);
  const changes = changesIn(amounts.opened, amounts.typed);
  return edited.typed.rows
    .filter(({ variant_id }) => variant_id in changes)
    .map((row) => ({ row, ...partOf(amounts, (known) => known[row.variant_id] ?? 0) }));
}

export const savingTotalStock = (goods: MallProductRow): Step<Edited<TotalStock>> => ({
  text: $t({ defaultMessage: '保存' }),
  isOffered: () => may(EDIT_GOODS),
  checks: [
    seeNow(() => readTotalStock(goods)),
    async (edited) => {
      for (const stock of changedRows(edited)) if (!(await askToReplace(stock))) return false;
      return true;
    },
  ],
  async act(edited) {
    const { opened, typed, now } = edited;
    const details = changedRows(edited)
      .filter((stock) => stock.typed !== stock.now)
      .map(({ row: { product_id, variant_id, variant, inventory_amount, inventory_lock_amount } }) => ({
        product_id,
        variant_id,
        variant,
        inventory_lock_amount,
        amount: inventory_amount,
        inventory_useful_amount: inventory_amount - inventory_lock_amount,
      }));
    const order = { effective_type: 'IMMEDIATE', type: 'TO', name: goods.name, memo: 'APP端调整' };
    if (details.length) await inventoryOrderSave({ details, ...order });
    const isSwitched = typed.isOn !== opened.isOn && typed.isOn !== now?.isOn;
    if (isSwitched) await enableInventorySave({ enable: typed.isOn, product_ids: [goods.id] });
  },
});
