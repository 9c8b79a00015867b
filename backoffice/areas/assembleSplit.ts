import { area, type Incoming, takes } from '../area';
import { changeStock } from '../changeStock';
import { MADE } from '../documentFields';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { inTurn } from '../seed/documents';
import { goods, type SeedGoods } from '../seed/goods';
import type { World } from '../world';

const KIT = [
  ...['assembleSplitType', 'itemNum', 'itemName', 'itemUnit', 'itemCostMode', 'itemBarcode'],
  ...['itemBarcodes', 'itemInventoryQty', 'assembleSplitUseUnit', 'assembleSplitUseRate'],
  ...['assembleSplitUseAmount', 'assembleSplitAmount', 'assembleSplitPrice', 'assembleSplitAssistUnit'],
  ...['assembleSplitAssistAmount', 'assembleSplitLotNumber', 'posItemKits', 'audit'],
];

/** The kits that are made before they are sold. Tills put the others together. */
const kits = goods.filter(({ itemType }) => itemType === 6);
const AMOUNT = 2;

/** Two kits with their parts at cost. */
function kitOrder(
  { itemNum, itemName, itemUnit, itemCostMode, itemCostPrice, itemBarcode, posItemKits = [] }: SeedGoods,
  type: string,
) {
  const details = posItemKits.map(({ kitItemNum }, index) => {
    const part = goods.find((each) => each.itemNum === kitItemNum)!;
    const itemPrice = part.itemCostPrice ?? 0;
    const inBaseUnits = { itemUseUnit: part.itemUnit, itemUseRate: 1, itemQty: AMOUNT, itemUseQty: AMOUNT };
    const prices = { itemPrice, itemUsePrice: itemPrice, itemSalePrice: part.itemBranchSalePrice };
    return { orderDetailNum: index + 1, itemNum: kitItemNum, ...prices, ...inBaseUnits };
  });
  return {
    assembleSplitType: type,
    itemNum,
    itemName,
    itemUnit,
    itemCostMode,
    itemBarcodes: itemBarcode,
    assembleSplitUseUnit: itemUnit,
    assembleSplitUseRate: 1,
    assembleSplitUseAmount: AMOUNT,
    assembleSplitAmount: AMOUNT,
    assembleSplitPrice: itemCostPrice,
    details,
  };
}

const orders = documentKind('assembleSplit', {
  series: 'ZC',
  rights: { make: '组合拆分编辑', audit: '组合拆分审核', remove: '组合拆分删除' },
  branches: ['branchNum'],
  trade: 'Inventory',
  fields: KIT,
  row: ['orderFid', 'orderState', 'assembleSplitType', 'storehouseName', ...MADE],
  header: ({ pick }, sample) => {
    const order: Fields = { ...inTurn(sample), ...kitOrder(pick(kits), pick(['组合', '拆分'])) };
    const stockOf = ({ itemNum }: Fields) => sample.world.stock.get(`${order.storehouseNum}/${itemNum}`) ?? 0;
    const details = order.details.map((line: Fields) => ({ ...line, itemInventoryQty: stockOf(line) }));
    return { ...order, itemInventoryQty: stockOf(order), details };
  },
  onAudit(order, world) {
    const { itemNum, assembleSplitAmount: itemQty, assembleSplitLotNumber: itemLotNumber } = order;
    const sign = order.assembleSplitType === '组合' ? 1 : -1;
    const kit = { ...order, details: [{ itemNum, itemQty, itemLotNumber }] };
    changeStock(world, kit, (there, qty) => there + sign * qty);
    changeStock(world, order, (there, qty) => there - sign * qty);
  },
});

const save = (incoming: Incoming, world: World, { audit: isAudit, ...order }: Fields): Fields =>
  orders.save({ ...incoming, body: { ...order, isAudit } }, world);

/** Kits that are put together and taken apart. */
export const assembleSplit = area({
  prefix: '/vireon-center/v2/inventory/assembleSplit/',
  payload: 'content',
  calls: {
    'GET find': orders.find,
    'GET read/:id': orders.read,
    'POST saveOrUpdate': takes(orders.save.fields, (incoming, world) => save(incoming, world, incoming.body)),
    'POST saveOrUpdateList': takes(['assembleSplits', 'audit', 'user'], (incoming, world) => {
      const { assembleSplits, audit } = incoming.body;
      return assembleSplits.map((order: Fields) => save(incoming, world, { ...order, audit }));
    }),
    'POST delete': orders.remove,
    'POST calculateCost': takes(['storehouseNum', 'branchNum', 'details'], ({ body }, { goods }) =>
      body.details.map(({ itemNum }: Fields) => ({
        itemNum,
        price: goods.find((each) => each.itemNum === itemNum)?.itemCostPrice,
      })),
    ),
  },
});
