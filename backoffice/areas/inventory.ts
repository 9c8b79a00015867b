import { omit, pick } from '#/services/http/pick';
import { cents, times } from '../amounts';
import { answers, area, needs, PAGE, page, takes } from '../area';
import { pricedAt } from '../branchPrices';
import { changeStock } from '../changeStock';
import { LINE, MADE, PLACE, STOCK_LINE } from '../documentFields';
import { documentKind } from '../documentKind';
import { type Fields, listed } from '../documents';
import { placesOf, stockAt } from '../goodsFigures';
import { atShop, inBaseUnits, isStocked, isSupplied } from '../seed/documents';
import type { SeedGoods } from '../seed/goods';
import type { World } from '../world';
import { isLabelled, STATES } from './goods';

const reason = (number: number, adjustmentReasonName: string, inwards: boolean, adjustmentInoutCategory: string) => ({
  adjustmentReasonCode: `0${number}`,
  adjustmentReasonName,
  adjustmentInoutType: inwards ? '入库' : '出库',
  adjustmentInoutCategory,
  adjustmentReasonMemo: '',
});
const [LOST, TASTED, FOUND] = [
  reason(1, '损耗', false, '报损'),
  reason(2, '试吃', false, '领用'),
  reason(3, '盘盈', true, '报溢'),
] as const;
/** Why adjustments are made, one after the other. */
const IN_TURN = [LOST, LOST, TASTED, LOST, FOUND];

const adjustments = documentKind('adjustment', {
  series: 'AD',
  branches: ['branchNum'],
  trade: 'Inventory',
  priceRight: '库存单价查看',
  row: [
    ...['orderFid', 'orderState', 'orderStateName', 'orderMemo', ...MADE, ...PLACE, 'adjustmentReasonCode'],
    ...['adjustmentReasonName', 'adjustmentOrderDirection', 'itemNum', 'itemName'],
  ],
  quick: true,
  leaves: true,
  goods: isStocked,
  header({ pick }, { step }) {
    const { adjustmentReasonCode, adjustmentReasonName, adjustmentInoutType } = IN_TURN[step % IN_TURN.length]!;
    return atShop(pick, {
      adjustmentReasonCode,
      adjustmentReasonName,
      adjustmentOrderDirection: adjustmentInoutType,
    });
  },
  // Single pieces are lost, not boxes.
  line: (line) => inBaseUnits(line, line.itemUseQty),
  fields: [
    ...['adjustmentOrderDirection', 'adjustmentReasonCode'],
    ...['adjustmentReasonName', 'itemNum', 'bookCode', 'imageFlag', 'compress'],
  ],
  lines: [...LINE, 'itemUnit', 'itemAssistQty'],
  onAudit(order, world) {
    const sign = order.adjustmentOrderDirection === '出库' ? -1 : 1;
    changeStock(world, order, (there, qty) => there + sign * qty);
  },
});

/** The stock by storehouse, for branches or for one storehouse. */
function stockRows({ storehouses, goods, stock }: World, asked: Fields) {
  const { branchNums, branchNum = branchNums, storehouseNum, itemNums } = asked;
  const wanted = { branches: listed(branchNum), items: listed(itemNums) };
  return storehouses
    .filter((place) =>
      storehouseNum ? place.storehouseNum === Number(storehouseNum) : wanted.branches.includes(String(place.branchNum)),
    )
    .flatMap(({ branchNum, storehouseNum }) =>
      goods
        .filter(({ itemNum }) => !wanted.items.length || wanted.items.includes(String(itemNum)))
        .map(({ itemNum }) => ({
          branchNum,
          storehouseNum,
          itemNum,
          inventoryAmount: stock.get(`${storehouseNum}/${itemNum}`) ?? 0,
        })),
    );
}

/** The fields of the stock query besides the place and the goods. */
const STOCK_QUERY = [
  ...['storehouseNums', 'itemCategorys', 'itemDepartments', 'itemMethod', 'filterDirectItemType=1'],
  ...['showSaleCeaseItem', 'showStockCeaseItem', 'itemEliminative', 'filterSleepItems'],
  ...['filterNegativeItems', 'itemUnit', 'notShowZero', 'onlyManagementItem', 'supplierNums', 'supplierType'],
  ...['itemLabelNums', 'itemBrands', 'queryValidAmount', 'queryItemImage', 'var', 'sortField', 'sortType'],
];

/** The field with the number of base units in each unit. */
const RATES: Record<string, string> = {
  库存单位: 'itemInventoryRate',
  配送单位: 'itemTransferRate',
  批发单位: 'itemWholesaleRate',
  采购单位: 'itemPurchaseRate',
};

/** The states of goods that a query can leave out, by the field and the value that ask for it. */
const LEFT_OUT = [
  ['停售', 'showSaleCeaseItem', false],
  ['停购', 'showStockCeaseItem', false],
  ['淘汰', 'itemEliminative', true],
  ['休眠', 'filterSleepItems', true],
] as const;

/** Filters of the stock query: compares a product with the sent value. */
const FILTERS: Record<string, (item: SeedGoods, wanted: never) => boolean> = {
  var: ({ itemName, itemCode, itemBarcodes, itemPinyin }, text: string) =>
    [itemName, itemCode, itemBarcodes, itemPinyin].some((each) => each?.toLowerCase().includes(text.toLowerCase())),
  itemNums: ({ itemNum }, nums: number[]) => nums.includes(itemNum),
  itemCategorys: ({ itemCategoryCode }, codes: string[]) => codes.some((code) => itemCategoryCode.startsWith(code)),
  itemDepartments: ({ itemDepartment = '' }, names: string[]) => names.includes(itemDepartment),
  itemBrands: ({ itemBrand = '' }, names: string[]) => names.includes(itemBrand),
  itemLabelNums: isLabelled,
  // What is no longer sold has left the range of the branches.
  onlyManagementItem: (item) => !STATES.停售!(item),
  // The chain sells nothing on commission.
  itemMethod: (_, method: string) => method === '购销',
};

/** Filters by suppliers. With a rank only the first supplier of a product counts, otherwise everyone who sells it. */
function supplierFilter({ supplierNums = [], supplierType }: Fields) {
  const isSeller = (item: SeedGoods, supplierNum: number) =>
    supplierType ? item.supplierNum === supplierNum : isSupplied(item, { supplierNum });
  return (item: SeedGoods) => !supplierNums.length || supplierNums.some((num: number) => isSeller(item, num));
}

/** The stock of each product in all places, in the requested unit, with the totals on every row. */
function byGoods(world: World, rows: ReturnType<typeof stockRows>, body: Fields): object[] {
  const filters = Object.entries(FILTERS).filter(([name]) => body[name] === true || body[name]?.length);
  const leftOut = LEFT_OUT.flatMap(([state, field, value]) => (body[field] === value ? STATES[state]! : []));
  const isFromSupplier = supplierFilter(body);
  const priceAt = (branchNum: number, goods: SeedGoods) => pricedAt(world, branchNum, goods).itemBranchSalePrice ?? 0;
  const isWanted = (goods: SeedGoods) =>
    filters.every(([name, filter]) => filter(goods, body[name] as never)) &&
    !leftOut.some((isInState) => isInState(goods)) &&
    isFromSupplier(goods);
  const found = world.goods.filter(isWanted).map((goods) => {
    const own = rows.filter(
      ({ itemNum, storehouseNum }) =>
        itemNum === goods.itemNum && (!body.storehouseNums || body.storehouseNums.includes(storehouseNum)),
    );
    const inventoryAmount = own.reduce((sum, row) => sum + row.inventoryAmount, 0);
    const rate = Number((goods as Fields)[RATES[body.itemUnit] ?? ''] ?? 1) || 1;
    return {
      ...goods,
      itemRate: rate,
      itemLn: world.lots.some(({ itemNum }) => itemNum === goods.itemNum),
      inventoryAmount,
      inventoryUseAmount: inventoryAmount / rate,
      inventoryPrice: goods.itemCostPrice ?? 0,
      inventoryMoney: Math.round(inventoryAmount * (goods.itemCostPrice ?? 0) * 100) / 100,
      inventorySaleMoney: cents(own.reduce((sum, row) => sum + row.inventoryAmount * priceAt(row.branchNum, goods), 0)),
      ...(body.queryValidAmount && { inventoryValidAmount: inventoryAmount }),
    };
  });
  const listed = found.filter(
    ({ inventoryAmount }) =>
      (!body.notShowZero || inventoryAmount !== 0) &&
      (body.filterNegativeItems === undefined || inventoryAmount > 0 === body.filterNegativeItems),
  );
  const { sortField, sortType } = body;
  if (sortField) {
    const direction = sortType === 'ASC' ? 1 : -1;
    // These two are shown for the requested unit, and sent for the base unit.
    const perUnit: Record<string, number> = { inventoryPrice: 1, inventoryValidAmount: -1 };
    const figure = (row: Fields) => Number(row[sortField] ?? 0) * row.itemRate ** (perUnit[sortField] ?? 0);
    listed.sort((one, other) => direction * (figure(one) - figure(other)));
  }
  const total = (key: 'inventoryMoney' | 'inventoryUseAmount') => listed.reduce((sum, row) => sum + row[key], 0);
  const totals = { inventoryAllMoney: total('inventoryMoney'), inventoryAllQty: total('inventoryUseAmount') };
  return listed.map((row) => ({ ...row, ...totals }));
}

export const inventory = area({
  prefix: '/vireon-center/v2/inventory/',
  payload: 'content',
  ownBranches: true,
  calls: {
    'GET findItemLots/storehouseNum/:storehouse/itemNum/:item': takes(['noAmount'], ({ params }, world) =>
      world.lots
        .filter(
          ({ storehouseNum, itemNum }) =>
            storehouseNum === Number(params.storehouse) && itemNum === Number(params.item),
        )
        .map((lot) => omit(lot, ['storehouseNum'])),
    ),
    'POST findItemLotsAll': takes(
      ['storehouseNum', 'itemNums', 'itemNum', 'branchNum', 'limit', 'filterZero'],
      ({ body }, world) => {
        const { filterZero, limit } = body;
        const items = [body.itemNums ?? body.itemNum].flat().map(Number);
        const places = placesOf(world, body);
        const found = world.lots.filter(
          ({ storehouseNum, itemNum, lotAmount }) =>
            items.includes(itemNum) &&
            places.some((each) => each.storehouseNum === storehouseNum) &&
            (!filterZero || lotAmount > 0),
        );
        return found.slice(0, limit).map((lot) => ({
          ...lot,
          lotUseAmount: times(lot.lotAmount, 1 / lot.lotRate),
          lotPrice: times(lot.lotCostPrice, lot.lotRate),
          lotUnit: world.goods.find(({ itemNum }) => itemNum === lot.itemNum)?.itemUnit,
        }));
      },
    ),
    'GET findBatchItemLots': takes(['storehouseNum', 'itemNum'], ({ query }, world) =>
      world.lots
        .filter(
          ({ storehouseNum, itemNum }) =>
            storehouseNum === Number(query.storehouseNum) && itemNum === Number(query.itemNum),
        )
        .map(({ lotProducingDate }, i) => ({ pri: i + 1, lotProducingDate })),
    ),
    'POST findItemInventories': takes(['itemNums', 'storehouseNum', 'branchNum'], ({ body }, world) => {
      const places = placesOf(world, body);
      return (body.itemNums as number[]).map((itemNum) => ({
        itemNum,
        inventoryAmount: stockAt(world, itemNum, places),
        inventoryAssistAmount: 0,
      }));
    }),
    'POST findInventory': needs(
      '库存查询',
      takes(['branchNum', 'branchNums', 'storehouseNum', 'itemNums', ...STOCK_QUERY, ...PAGE], ({ body }, world) => {
        const rows = stockRows(world, body);
        const answer = body.itemUnit
          ? byGoods(world, rows, body)
          : rows.map(({ branchNum, inventoryAmount }) => ({ branchNum, inventoryAmount }));
        return page<object>(answer, { offset: body.offset, limit: body.limit ?? 1000 });
      }),
    ),

    'POST adjustmentOrder/find/branchNum': adjustments.find,
    'GET adjustmentOrder/read/:id': answers(adjustments.read, ({ details }) =>
      details.map((line: Fields) => pick(line, [...STOCK_LINE, 'itemAssistQty'])),
    ),
    'POST adjustmentOrder/saveOrUpdate': adjustments.save,
    'POST adjustmentOrder/delete': adjustments.remove,
  },
});

export const adjustmentReasons = area({
  prefix: '/vireon-center/v2/basic/adjustmentReason/',
  payload: 'content',
  calls: {
    'GET find': () => [LOST, TASTED, FOUND],
  },
});
