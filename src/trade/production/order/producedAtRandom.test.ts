import { product, sum } from '#/services/numbers/round';
import {
  addedLine,
  type BillMaterial,
  billLine,
  linesFor,
  type MaterialGoods,
  materialFromLot,
  materialInUnit,
  type ProcessingMaterialLine,
  selectUnitOptionsVio,
} from '#/trade/production/order/materials';
import { processingOrder } from '#/trade/production/order/processingOrder';
import { atRandom, type Random } from '#test/atRandom';

/** Goods are made of random materials, whose lots and units are changed and whose quantities are typed and corrected. */

type Material = MaterialGoods & BillMaterial;

const materialOf = ({ pick }: Random, item_num: number): Material => ({
  item_num,
  item_material_num: item_num,
  item_name: '',
  item_unit: '公斤',
  item_inventory_unit: pick(['箱', '公斤', undefined]),
  item_inventory_rate: pick([0, 1, 3, 15, 1000]),
  item_transfer_unit: '筐',
  item_transfer_rate: pick([undefined, 7]),
  item_assist_unit: '个',
  item_assist_rate: pick([0.25, 2.5]),
  item_fixed_is: pick([true, false]),
  pos_item_material_amount: pick([0.002, 0.487, 1, 5]),
  price: pick([undefined, 0, 0.335, 6]),
  item_cost_price: 6,
});

/** Does what the dialog of a material offers. */
function edited(line: ProcessingMaterialLine, { pick }: Random): ProcessingMaterialLine {
  const choice = { hasOwnRate: pick([true, false]) };
  const lot = { inventory_ln_detail_lot_number: 'A', inventory_ln_detail_use_rate: pick([undefined, 0, 10.5]) };
  const unit = pick(selectUnitOptionsVio(line, ['item_unit'])).value;
  const edits = [
    () => line,
    () => materialFromLot(line, lot, choice),
    () => (line.item_fixed_is ? materialInUnit(line, unit, choice, lot) : line),
  ];
  return pick(edits)();
}
const typed = (line: ProcessingMaterialLine, processing_order_qty: number): ProcessingMaterialLine => ({
  ...line,
  processing_order_qty,
  needed: undefined,
});

test('what is made takes from the stock what the bill says, in whatever lots and units', () =>
  atRandom(500, (random) => {
    const { pick } = random;
    const bill = [1, 2, 3].slice(0, pick([1, 3])).map((number) => materialOf(random, number));
    const made = pick([1, 7, 0.3, 12]);
    let lines = linesFor(
      bill.map((material) => billLine(material, `${material.item_num}`)),
      pick([1, 70]),
    );
    // The first material comes from two lots. How they share it was typed.
    if (pick([true, false])) {
      const [first, ...others] = lines;
      lines = [typed(first!, pick([0, 0.5, 2])), ...others, typed(addedLine(bill[0]!, 'more', bill, 1, lines), 1)];
    }
    lines = [1, 0, made].reduce(linesFor, lines).map((line) => edited(line, random));
    // A removed lot is replaced by another one.
    if (pick([true, false])) {
      lines = lines.slice(1);
      lines.push(edited(addedLine(bill[0]!, 'other', bill, made, lines), random));
    }
    const goods = { item_num: 9, item_name: '', processing_order_qty: made, processing_order_details: lines };
    const maker = { bookCode: '1', branchNum: 11, branchName: '', userName: '' };
    const { processing_order_details: sent } = processingOrder(
      goods,
      { storehouse_num: 1, in_storehouse_num: 2 },
      maker,
    );
    for (const { item_num, pos_item_material_amount } of bill) {
      const own = sent.filter((each) => each.item_num === item_num);
      const taken = sum(own.map((each) => each.processing_order_detail_qty));
      // Quantities in the use unit have four decimals.
      const trace = sum(own.map((each) => 0.00005 * (each.processing_order_detail_rate || 1) + 0.00005));
      expect(Math.abs(taken - product(made, pos_item_material_amount!))).toBeLessThanOrEqual(trace);
    }
  }));
