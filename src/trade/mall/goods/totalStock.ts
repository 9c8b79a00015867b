import type { Step } from '#/documents/steps';
import { zorAuthUser } from '#/services/rights/rights';
import { $t } from '#/services/text/intl';
import type { MallProductRow, ZorvaneStockDetail } from '#/trade/mall/goods/zorvaneProduct';
import {
  enableInventorySave,
  inventoryOrderDetailInit,
  inventoryOrderSave,
} from '#/trade/mall/goods/zorvaneProductService';
import { mayReplace } from '#/trade/mall/stockChange';

/** The stock of goods that all shops sell from together. */
export interface TotalStock {
  /** Off: every shop has its own. */
  isOn: boolean;
  rows: ZorvaneStockDetail[];
}

export async function readTotalStock({ variants }: MallProductRow): Promise<TotalStock> {
  const rows = await inventoryOrderDetailInit({ variant_ids: (variants ?? []).map(({ id }) => id) });
  return { rows, isOn: rows.some(({ variant_inventory }) => variant_inventory) };
}

interface EditedStock {
  goods: MallProductRow;
  opened: TotalStock;
  typed: TotalStock;
  /** As it is now. */
  now?: TotalStock;
}

const amountIn = ({ rows }: TotalStock, id: number): number =>
  rows.find(({ variant_id }) => variant_id === id)?.inventory_amount ?? 0;

/** The rows that somebody has changed, each with its stock at three moments. */
const changesIn = ({ opened, typed, now = opened }: EditedStock) =>
  typed.rows
    .map((row) => ({
      row,
      opened: amountIn(opened, row.variant_id),
      typed: row.inventory_amount,
      now: amountIn(now, row.variant_id),
    }))
    .filter((stock) => stock.typed !== stock.opened);

export const savingTotalStock = (after: () => void): Step<EditedStock> => ({
  text: $t({ defaultMessage: '保存' }),
  isOffered: () => zorAuthUser('Tamblo零售APP-商城商品库-编辑'),
  checks: [
    async (edited) => ({ doc: { ...edited, now: await readTotalStock(edited.goods) }, next: 'goOn' }),
    async (edited) => {
      for (const stock of changesIn(edited)) if (!(await mayReplace(stock))) return false;
      return true;
    },
  ],
  async act(edited) {
    const { goods, opened, typed, now } = edited;
    const details = changesIn(edited)
      .filter((stock) => stock.typed !== stock.now)
      .map(({ row: { product_id, variant_id, variant, inventory_amount } }) => ({
        ...{ product_id, variant_id, variant },
        amount: inventory_amount,
      }));
    const order = { effective_type: 'IMMEDIATE', type: 'TO', name: goods.name, memo: 'APP端调整' };
    if (details.length) await inventoryOrderSave({ details, ...order });
    const isSwitched = typed.isOn !== opened.isOn && typed.isOn !== now?.isOn;
    if (isSwitched) await enableInventorySave({ enable: typed.isOn, product_ids: [goods.id] });
  },
  after,
});
