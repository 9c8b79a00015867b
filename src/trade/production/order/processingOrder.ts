import dayjs from 'dayjs';
import { product, round, sum } from '#/services/numbers/round';
import type { ProcessingMaterialLine } from '#/trade/production/order/materials';

/** Goods produced in one run, with the materials used. */
export interface ProcessingGoods {
  item_num: number;
  item_name: string;
  processing_order_qty?: number;
  processing_order_details?: ProcessingMaterialLine[];
}

/** The storehouse that the materials come from, and the one that receives the goods. */
export interface Storehouses {
  storehouse_num: number;
  in_storehouse_num: number;
}

interface Maker {
  bookCode: string;
  branchNum: number;
  branchName: string;
  userName: string;
}

const copied = [
  'item_cost_mode',
  'item_transfer_rate',
  'item_transfer_unit',
  'item_wholesale_rate',
  'item_wholesale_unit',
  'item_purchase_rate',
  'item_purchase_unit',
  'item_inventory_rate',
  'item_inventory_unit',
  'item_fixed_is',
  'item_assist_unit',
  'item_assist_rate',
  'inventory_ln_detail_num',
] as const satisfies readonly (keyof ProcessingMaterialLine)[];

function detailOf(line: ProcessingMaterialLine, system_book_code: string) {
  // The rate of the line, which may be that of its lot.
  const rate = line.processing_order_detail_rate;
  const qty = round(product(line.processing_order_qty ?? 0, rate || 1), 4);
  const kept = Object.fromEntries(copied.map((key) => [key, line[key]])) as Pick<
    ProcessingMaterialLine,
    (typeof copied)[number]
  >;
  return {
    system_book_code,
    processing_order_detail_item_code: line.item_code,
    processing_order_detail_item_name: line.item_name,
    processing_order_detail_item_spec: line.item_spec,
    processing_order_detail_rate: rate,
    processing_order_detail_use_qty: line.processing_order_qty,
    processing_order_detail_qty: qty,
    processing_order_detail_use_unit: line.item_use_unit,
    processing_order_detail_item_unit: line.item_unit,
    processing_order_detail_price: line.price,
    processing_order_detail_money: round(product(line.price ?? 0, qty), 8),
    processing_order_detail_inventory_use_qty: line.inventory_qty,
    ...kept,
    item_num: line.item_material_num,
    processing_order_detail_lot_number: line.inventory_ln_detail_lot_number,
    processing_order_detail_production_date: line.inventory_ln_detail_producing_date,
    processing_order_detail_assist_unit: line.item_fixed_is ? line.item_inventory_unit : line.item_assist_unit,
    processing_order_detail_assist_qty: line.item_fixed_is ? undefined : line.processing_order_qty,
  };
}

/** Returns a run as it is sent. Its money is the sum of its lines, with the same rounded quantities. */
export function processingOrder(goods: ProcessingGoods, storehouses: Storehouses, maker: Maker, now = dayjs()) {
  const details = (goods.processing_order_details ?? []).map((line) => detailOf(line, maker.bookCode));
  const time = now.format('YYYY-MM-DD HH:mm:ss');
  return {
    from_wms: true,
    system_book_code: maker.bookCode,
    branch_num: maker.branchNum,
    branch_name: maker.branchName,
    state: {},
    processing_order_creator: maker.userName,
    processing_order_create_time: time,
    processing_order_last_edit_time: time,
    processing_order_last_editor: maker.userName,
    processing_order_date: time,
    processing_order_details: details,
    processing_order_item_num: goods.item_num,
    processing_order_qty: goods.processing_order_qty,
    processing_order_money: sum(
      details.map((detail) => product(detail.processing_order_detail_price ?? 0, detail.processing_order_detail_qty)),
    ),
    ...storehouses,
  };
}
export type ProcessingOrder = ReturnType<typeof processingOrder>;
