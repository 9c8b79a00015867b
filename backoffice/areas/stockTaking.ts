import { pick } from '#/services/http/pick';
import { cents, times } from '../amounts';
import { answers, area, Refusal, takes, worksAt } from '../area';
import { changeStock } from '../changeStock';
import { complete, MADE, PLACE, STOCK_LINE } from '../documentFields';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import type { KindDeclaration, Sample } from '../kinds';
import { inBaseUnits, inTurn, isStocked } from '../seed/documents';
import type { SeedGoods } from '../seed/goods';
import type { World } from '../world';

/** Returns what a storehouse has of the goods of a line, or of their lot. */
function stockOf({ itemNum, itemLotNumber }: Fields, { storehouseNum }: Fields, { stock, lots }: World): number {
  if (!itemLotNumber) return stock.get(`${storehouseNum}/${itemNum}`) ?? 0;
  const isCounted = (lot: World['lots'][number]) =>
    lot.storehouseNum === storehouseNum && lot.itemNum === itemNum && lot.lotNumber === itemLotNumber;
  return lots.find(isCounted)?.lotAmount ?? 0;
}

/** What lines in turn count more or less than there is. */
const DIFFERENCES = [0, -1, 0, -1, 1];

/** Counts a line close to the stock of its storehouse. Audited orders keep the difference. */
const closeToStock: KindDeclaration['line'] = (line, { header, index, step, world }) => {
  const itemInventoryUseQty = stockOf(line, header, world);
  const itemPhaseQty = itemInventoryUseQty ? DIFFERENCES[(step + index) % DIFFERENCES.length]! : 1;
  return { ...inBaseUnits(line, itemInventoryUseQty + itemPhaseQty), itemInventoryUseQty, itemPhaseQty };
};

const orders = documentKind('stockTaking', {
  series: 'PD',
  rights: { remove: '盘点单删除' },
  branches: ['branchNum'],
  trade: 'Inventory',
  goods: isStocked,
  header: (_, sample) => ({
    ...inTurn(sample),
    checkOrderScope: '自定义盘点',
    checkOrderUnit: '基本单位',
    checkOrderExtendParam: {},
  }),
  line: closeToStock,
  fields: [
    'checkOrderScope',
    'checkOrderUnit',
    'checkOrderCategories',
    'checkOrderExtendParam',
    'checkOrderMissionFid',
  ],
  reads: ['branchNum', 'storehouseNum', 'userCode', 'userId', 'userName'],
  filters: { orderUser: ({ orderCreator }, name) => orderCreator === name },
  onAudit(order, world) {
    noteCounted(world, order);
    endTask(world, order);
  },
});

const isFruit = (item: SeedGoods): boolean => item.itemCategoryCode.startsWith('01') && isStocked(item);

/** Of the two tasks of each branch that wait, one is ready for its second counts. */
const isCounted = ({ waits, step }: Sample): boolean => !waits || step % 2 === 0;

const tasks = documentKind('countingTask', {
  series: 'PM',
  rights: { make: '盘点任务编辑' },
  branches: ['branchNum'],
  trade: 'Inventory',
  header: (_, sample) => ({
    ...inTurn(sample),
    orderScope: '类别盘点',
    orderUnit: '基本单位',
    orderExtendParam: {},
    orderStatus: isCounted(sample) ? '预盘完成' : '预盘中',
    details: sample.world.goods.filter(isFruit).map(({ itemNum }) => ({ itemNum })),
  }),
  wire: { head: 'checkOrder', names: { orderFid: 'checkOrderMissionFid' } },
  // Tasks of the earlier kind no longer exist.
  filters: { orderStatus: true, orderType: (_, version) => version === 'V2' },
});

const shelves = documentKind('shelfCount', {
  series: 'YP',
  branches: ['branchNum'],
  trade: 'Inventory',
  // The only shelf of each task.
  header: ({ between }, sample) => {
    const counting = sample.world.documents('countingTask');
    const task = counting.find({ limit: 1000 }).at(-1 - sample.step)!;
    const { branchNum, storehouseNum, orderFid, orderStatus, orderCreator } = task;
    return {
      branchNum,
      storehouseNum,
      orderMissionFid: orderFid,
      orderType: '预盘单',
      orderStatus,
      finish: isCounted(sample),
      orderFirstOperator: orderCreator,
      orderShelveNum: `A${between(1, 30)}`,
    };
  },
  goods: isFruit,
  line: closeToStock,
  wire: {
    head: 'checkOrder',
    lines: 'preCheckOrderDetails',
    names: {
      orderFid: 'preCheckOrderFid',
      orderDetailNum: 'checkOrderDetailNum',
      itemUseQty: 'firstUseQty',
      itemUseUnit: 'itemInventoryUnit',
      itemUseRate: 'itemInventoryRate',
    },
  },
  fields: [
    ...['orderMissionFid', 'orderType', 'orderStatus', 'orderShelveNum', 'orderFirstOperator'],
    ...['orderSecondOperator', 'orderScope', 'orderUnit', 'orderMode', 'orderExtendParam', 'finish'],
  ],
  filters: {
    orderMissionFid: true,
    orderType: true,
    keywords: ({ orderShelveNum = '' }, part) => orderShelveNum.includes(part),
  },
});

/** The fields of an order in the list. */
const ROW = [
  ...['orderFid', 'orderState', 'orderMemo', ...MADE, ...PLACE, 'checkOrderScope', 'checkOrderUnit'],
  ...['checkOrderLastEditTime', 'checkOrderMissionFid', 'checkOrderExtendParam', 'snapshot'],
];

/** The fields of a counted line. */
const LINE = [
  ...STOCK_LINE,
  'itemPinyin',
  'itemType',
  'itemMoney',
  'itemProductDate',
  'itemPhaseQty',
  'itemInventoryUseQty',
];

/** The fields of a task in the list. Only the read task tells its goods and the kinds that it leaves out. */
const TASK = [
  ...['checkOrderMissionFid', 'checkOrderStatus', 'state', ...PLACE, 'checkOrderScope', 'checkOrderUnit'],
  ...['checkOrderCreator', 'checkOrderCreateTime', 'checkOrderAuditor', 'checkOrderAuditTime', 'checkOrderMemo'],
];

/** Adds the price of a line, as phones send counts without it. */
function priced(line: Fields, { goods }: World): Fields {
  if (line.itemPrice !== undefined) return line;
  const itemPrice = goods.find(({ itemNum }) => itemNum === line.itemNum)?.itemCostPrice ?? 0;
  const itemUsePrice = cents(itemPrice * (line.itemUseRate || 1));
  return { ...line, itemPrice, itemUsePrice, itemMoney: cents(itemPrice * (line.itemQty ?? 0)) };
}

/** Returns the lines of an order with the stock of its storehouse and the difference, in their units. */
const compared = (order: Fields, world: World): Fields[] =>
  order.details.map((line: Fields) => {
    const rate = line.itemUseRate || 1;
    const itemInventoryUseQty = stockOf(line, order, world) / rate;
    // Goods may be weighed without counting their pieces.
    const counted = line.itemUseQty || (line.itemQty ?? 0) / rate;
    return { ...line, itemInventoryUseQty, itemPhaseQty: counted - itemInventoryUseQty };
  });

/** An audited count ends its task. */
function endTask(world: World, { checkOrderMissionFid, orderAuditor }: Fields): void {
  const stored = world.documents('countingTask');
  if (checkOrderMissionFid && stored.read(checkOrderMissionFid).orderState === 1)
    stored.audit(checkOrderMissionFid, orderAuditor);
}

/** Sets the stock to what was counted. A lot is only a part of the stock, which changes by the difference. */
function noteCounted(world: World, { details, ...order }: Fields): void {
  const [whole, lots] = [false, true].map((isLot) => details.filter((line: Fields) => !!line.itemLotNumber === isLot));
  changeStock(world, { ...order, details: whole }, (_, counted) => counted);
  const missing = lots.map((line: Fields) => ({ ...line, itemQty: times(line.itemPhaseQty, line.itemUseRate || 1) }));
  changeStock(world, { ...order, details: missing }, (there, difference) => there + difference);
}

/** Saves an order that arrives in pages. The last page stores it; earlier ones are kept for another attempt. */
const savePage = takes(
  [
    ...orders.save.fields,
    ...['pc', 'zpc', 'finish', 'category', 'snapshot', 'checkOrderSnapshot'],
    ...['checkOrderDepartments', 'checkOrderLastEditTime'],
  ] as const,
  (incoming, world) => {
    const { pc, zpc, finish, details, orderUuid, ...order } = incoming.body;
    const key = `pages/${orderUuid}`;
    const pages = (world.kept.get(key) as Fields[][] | undefined) ?? [];
    pages[pc - 1] = details;
    world.kept.set(key, pages);
    if (!finish) return [];
    const all = Array.from({ length: zpc }, (_, i) => pages[i]);
    if (!all.every(Boolean)) throw new Refusal('盘点单明细不完整，请重新保存');

    const checkOrderLastEditTime = world.time();
    const counted = all.flatMap((lines = []) => lines.map((line) => priced(line, world)));
    const lines = compared({ ...order, details: counted }, world);
    const body = { ...order, orderUuid, checkOrderLastEditTime, details: lines };
    return [{ orderFid: orders.save({ ...incoming, body }, world).orderFid }];
  },
);

/** Merges orders of one storehouse, adding up the counts of each product. */
const merge = takes(['orderFids'], ({ body, account }, world) => {
  const kind = world.documents('stockTaking');
  const merged = [body.orderFids ?? body].flat().map((each) => kind.read(each.orderFid ?? each));
  const [first, ...others] = merged;
  if (!first || !others.length) throw new Refusal('请选择多张盘点单');
  if (merged.some(({ orderState }) => orderState !== 1)) throw new Refusal('只能合并未审核的盘点单');
  if (others.some(({ storehouseNum }) => storehouseNum !== first.storehouseNum))
    throw new Refusal('只能合并同一仓库的盘点单');
  const lines = new Map<string, Fields>();
  for (const line of merged.flatMap(({ details }) => details as Fields[])) {
    const key = `${line.itemNum}/${line.itemCode}/${line.itemLotNumber || ''}`;
    const known = lines.get(key);
    if (typeof known?.itemQty !== 'number') lines.set(key, line);
    else if (typeof line.itemQty === 'number') {
      // Adds base quantities, as the orders may use different units.
      const itemQty = known.itemQty + line.itemQty;
      const itemMoney = cents((known.itemMoney ?? 0) + (line.itemMoney ?? 0));
      lines.set(key, { ...known, itemQty, itemUseQty: itemQty / (known.itemUseRate || 1), itemMoney });
    }
  }
  const { branchNum, storehouseNum, checkOrderScope, checkOrderUnit } = first;
  // Numbers the lines again, as the orders have numbers of their own.
  const details = [...lines.values()].map((line) => ({ ...line, orderDetailNum: 0 }));
  const head = { branchNum, storehouseNum, checkOrderScope, checkOrderUnit, details };
  for (const { orderFid } of merged) kind.remove(orderFid);
  kind.save(complete(head, world), { creator: account.name });
});

// Counting by task: shelf by shelf, and then once more

const TASK_STATUS: Record<string, string> = { 3: '预盘中', 4: '复盘中' };

const findTasks = takes(tasks.find.fields, (incoming, world) => {
  const { orderState = '', ...query } = incoming.query;
  const checkOrderStatus = TASK_STATUS[orderState] ?? '';
  const asked = { ...query, checkOrderStatus, orderState: checkOrderStatus ? '' : orderState };
  return tasks.find({ ...incoming, query: asked }, world).map((task) => pick(task, TASK));
});

const saveTask = takes(
  [
    ...['branchNum', 'itemCategorys', 'itemDepartments', 'supplierNums', 'checkOrderScope'],
    ...['checkOrderUnit', 'storehouseNum', 'checkOrderExtendParam', 'checkOrderCreator'],
  ] as const,
  ({ body, account }, world) => {
    if (!worksAt(account, body.branchNum)) throw new Refusal('您没有该门店的权限', 403, 403);
    const { itemCategorys = [], itemDepartments = [], supplierNums = [], checkOrderScope, checkOrderUnit } = body;
    const details = world
      .offered()
      .filter(
        ({ itemCategoryCode, itemDepartment, supplierNum }) =>
          checkOrderScope === '全场盘点' ||
          itemCategorys.includes(itemCategoryCode) ||
          itemDepartments.includes(itemDepartment) ||
          supplierNums.includes(supplierNum),
      )
      .map(({ itemNum }) => ({ itemNum }));
    if (!details.length) throw new Refusal('盘点范围内没有商品');
    const { branchNum, storehouseNum, checkOrderExtendParam: orderExtendParam } = body;
    const head = { branchNum, storehouseNum, orderScope: checkOrderScope, orderUnit: checkOrderUnit, orderExtendParam };
    world.documents('countingTask').save(complete({ ...head, orderStatus: '', details }, world), {
      creator: body.checkOrderCreator || account.name,
    });
  },
);

const statusOf = (orderType: string, isDone: boolean): string =>
  `${orderType === '预盘单' ? '预盘' : '复盘'}${isDone ? '完成' : '中'}`;

/** Sets the status of a task. Its first or second counts are done when those of all shelves are. */
function noteProgress(world: World, { orderMissionFid, orderType }: Fields): void {
  const counts = world.documents('shelfCount').find({ orderMissionFid, orderType, limit: 1000 });
  const orderStatus = statusOf(
    orderType,
    counts.every(({ finish }) => finish),
  );
  world.documents('countingTask').note(orderMissionFid, { orderStatus });
}

const saveShelf = takes(shelves.save.fields, (incoming, world) => {
  const { body } = incoming;
  const { checkOrderMissionFid: orderMissionFid, checkOrderType: orderType, finish } = body;
  if (world.documents('countingTask').read(orderMissionFid).orderState !== 1) throw new Refusal('盘点任务已审核');
  shelves.save({ ...incoming, body: { ...body, checkOrderStatus: statusOf(orderType, finish) } }, world);
  noteProgress(world, { orderMissionFid, orderType });
});

const reopenShelf = shelves.move('making', 'making', ({ orderType }) => ({
  finish: false,
  orderStatus: statusOf(orderType, false),
}));

/** Adds up the first counts of all shelves. */
const firstCounts = takes(['itemNums', 'orderFid'], ({ query }, world) => {
  const kind = world.documents('shelfCount');
  const wanted = [query.itemNums ?? []].flat().join(',').split(',');
  const counts = new Map<string, { itemNum: number; itemGradeNum?: number; firstUseQty: number }>();
  for (const { orderFid } of kind.find({ orderMissionFid: query.orderFid, orderType: '预盘单', limit: 1000 }))
    for (const { itemNum, itemGradeNum, itemUseQty = 0 } of kind.read(orderFid).details) {
      if (!wanted.includes(String(itemNum))) continue;
      const key = `${itemNum}/${itemGradeNum}`;
      const before = counts.get(key)?.firstUseQty ?? 0;
      counts.set(key, { itemNum, itemGradeNum, firstUseQty: before + itemUseQty });
    }
  return [...counts.values()];
});

export const stockCounts = area({
  prefix: '/vireon-center/v2/inventory/',
  payload: 'content',
  ownBranches: true,
  calls: {
    'POST checkOrder/saveList': savePage,
    'POST checkOrder/find/branchNum': answers(orders.find, (found) =>
      found.map((order) => ({ checkOrderLastEditTime: order.orderCreateTime, ...pick(order, ROW) })),
    ),
    'GET checkOrder/findDetails/orderFid/:id': takes(orders.read.fields, (incoming, world) => {
      const order: Fields = orders.read(incoming, world);
      // The order keeps the differences of its audit.
      const lines: Fields[] = order.orderState === 1 ? compared(order, world) : order.details;
      return lines.map((line) => pick(line, LINE));
    }),
    'POST checkOrder/delete/:id': orders.remove,
    'POST checkOrder/snapshot/:id': (incoming, world) => {
      const snapshot = { checkOrderSnapshotTime: world.time() };
      return orders.move('making', 'making', () => ({ snapshot }))(incoming, world);
    },
    'POST checkOrder/merge': merge,
    'POST checkOrder/check': takes(['orderFid'], () => null),
    'POST checkOrder/getCostPrices': takes(['itemNums', 'branchNum', 'storehouseNum'], ({ body }, world) =>
      world.goods
        .filter(({ itemNum }) => body.itemNums.includes(itemNum))
        .map(({ itemNum, itemLatestInPrice }) => ({ itemNum, lastPrice: itemLatestInPrice })),
    ),

    'GET checkOrderMiss/find': findTasks,
    'GET checkOrderMiss/read': answers(tasks.read, ({ details, ...task }) => ({
      ...pick(task, [...TASK, 'checkOrderExtendParam']),
      itemNums: details.map(({ itemNum }: Fields) => itemNum),
    })),
    'POST checkOrderMiss/save': saveTask,
    'GET checkOrderMissPre/read': takes(shelves.find.fields, ({ query, ...incoming }, world) => {
      const { orderFid = '', orderType = '', orderState, ...others } = query;
      const asked = { ...others, checkOrderMissionFid: orderFid, checkOrderType: orderType };
      return (
        shelves
          .find({ ...incoming, query: asked }, world)
          // 1 for shelves that are being counted, 2 for finished ones.
          .filter(({ finish }) => !orderState || finish === (Number(orderState) === 2))
          .map(({ preCheckOrderFid }): Fields => {
            const shelf: Fields = shelves.read({ ...incoming, query: {}, params: { id: preCheckOrderFid } }, world);
            const withStock = (line: Fields) => ({ ...line, inventoryQty: stockOf(line, shelf, world) });
            return { ...shelf, preCheckOrderDetails: shelf.preCheckOrderDetails.map(withStock) };
          })
      );
    }),
    'GET checkOrderMissPre/findqty': firstCounts,
    'POST checkOrderMissPre/save': saveShelf,
    'POST checkOrderMissPre/returnFinish/:id': (incoming, world) => {
      reopenShelf(incoming, world);
      noteProgress(world, world.documents('shelfCount').read(incoming.params.id!));
    },
  },
});
