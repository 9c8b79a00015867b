import dayjs from 'dayjs';
import { pick } from '#/services/http/pick';
import { quotient, sum, toMultiple } from '#/services/numbers/round';
import { average, cents } from '../amounts';
import { type Account, answers, area, checkBranch, checkRight, PAGE, page, Refusal, takes, worksAt } from '../area';
import { pricedAt } from '../branchPrices';
import { complete } from '../documentFields';
import { documentKind } from '../documentKind';
import type { Fields } from '../documents';
import { orderedSince, soldWithin, stockIn, underWayTo } from '../goodsFigures';
import { outsideAddress } from '../outsidePages';
import { receivedOf, sentOf, transfersFor } from '../requested';
import { CENTRE, isStocked, SHOPS } from '../seed/documents';
import { leavingWeekly } from '../seed/stock';
import { transferPolicies } from '../seed/tradeFields';
import type { World } from '../world';
import { categoriesWith, STATES } from './goods';

const RESERVATION = [
  ...['orderFid', 'orderName', 'dateFrom', 'dateTo', 'branchNum', 'itemNum', 'itemCode', 'itemName'],
  ...['itemBarcode', 'itemSpec', 'itemCategoryCode', 'itemTransferUnit', 'itemTransferRate'],
  ...['itemAssistUnit', 'itemAssistRate', 'itemBranchTransferPrice', 'itemTransferPrice', 'reserveAmount'],
  ...['proponentAmount', 'lowerLimit', 'upperLimit', 'baseAmount', 'totalAmount', 'reserveTotalAmount'],
  ...['discountValue', 'systemBookCode', 'orderMemo', 'discountPriceType', 'confirm'],
] as const;

const CATEGORY_QUERY = [
  ...['itemDepartment', 'branchNum', 'requestBatchId', 'requestAdd'],
  ...['filterTypeFilterSleepItem', 'loginBranchNum', 'filterItemTypeQuery'],
] as const;

const GUIDE = [
  ...['appUserNum', 'branchNum', 'outBranchNum', 'itemType', 'inventory', 'requestType'],
  ...['requestBatchId', 'requestUseQty', 'requestBranchInventory', 'categoryCodes'],
  ...['itemFlagNum', 'dayUnRequest', 'dateFrom', 'dateTo', 'month', 'day'],
] as const;

const TRANSFER_STATES: Record<string, string> = { 1: '待处理', 2: '部分发货', 3: '全部发货', 6: '拣货中' };

const steps = documentKind('request', {
  series: 'YH',
  rights: { make: '要货单制单', audit: '要货单审核', void: '要货单作废', remove: '要货单删除' },
  states: { making: [1, '制单'], audited: [2, '制单|审核'], void: [3, '制单|审核|作废'] },
  askedAs: { audited: 3, void: 7 },
  branches: ['branchNum', 'outBranchNum'],
  trade: 'Transfer',
  quick: true,
  // What shops order arrives on the next morning.
  waitingDays: 1,
  goods: (item) => isStocked(item) && !item.itemSaleCeaseFlag && !item.dcmRequestMultiple,
  header: ({ pick }, { step, waits, date }) => {
    // Each shop orders once a day, and another one is the first on the next day.
    const branchNum = SHOPS[(step + Math.floor(step / SHOPS.length)) % SHOPS.length]!;
    return {
      branchNum,
      storehouseNum: branchNum * 10 + 1,
      outBranchNum: CENTRE,
      requestOrderPurchaseDate: waits ? '' : `${date(1)} 00:00:00`,
      requestOrderTransferState: waits ? '待处理' : pick(['部分发货', '全部发货', '全部发货']),
      requestOrderSettlementState: 0,
    };
  },
  voided: () => ({ requestOrderTransferState: '待处理' }),
  wire: { names: { orderCreateTime: 'requestOrderCreateTime' }, lines: 'requestDetails' },
  fields: [
    'outBranchNum',
    'requestOrderType',
    'requestOrderPurchaseDate',
    'requestOrderSendType',
    'requestBatchId',
    'orderDepartment',
  ],
  filters: {
    outBranchNum: true,
    requestOrderType: ({ requestOrderType = 2 }, type) => requestOrderType === Number(type),
    transferStateCode: ({ requestOrderTransferState }, code) => requestOrderTransferState === TRANSFER_STATES[code],
    settlementState: ({ requestOrderSettlementState }, wanted) =>
      (requestOrderSettlementState === 2) === (+wanted === 2),
  },
  reads: ['showPosImageDTOS'],
});

/** Steps with several orders need the right to see each of them. */
const checkBranches = (account: Account, { branchNum, outBranchNum }: Fields): void =>
  checkBranch(account, branchNum, outBranchNum);

/** The fields of an order. */
const HEAD = [
  ...['orderFid', 'orderUuid', 'orderState', 'orderStateName', 'orderMemo', 'orderDepartment'],
  ...['orderCreator', 'requestOrderCreateTime', 'orderAuditor', 'orderAuditTime', 'branchNum', 'branchName'],
  ...['outBranchNum', 'requestOrderType', 'requestOrderTransferState', 'requestOrderSettlementState'],
  ...['requestOrderPurchaseDate', 'requestOrderSendType', 'requestBatchId', 'requestBatchName'],
  ...['existOrderMemo', 'orderTotalMoney', 'requestOrderFeeMoney', 'requestOrderBillingFee'],
  ...['requestOrderFundPayMoney', 'requestOrderFundBalanceDeduct', 'transferOutFids'],
];

/** The fields of a saved line. It holds neither the name nor the code and the base unit of its goods. */
const LINE = [
  ...['itemNum', 'itemUseQty', 'itemUseUnit', 'itemUseRate', 'itemUsePrice', 'itemPrice'],
  ...['itemSalePrice', 'itemStdPrice', 'itemMemo', 'boundGood', 'policyNo', 'parentItemNum'],
  ...['presentQty', 'presentUnit', 'itemOutUseQty', 'itemOutReceivedUseQty'],
];

/** Returns lines with all barcodes of the goods, as requisitions have them. */
const savedLines = (lines: Fields[]): Fields[] =>
  lines.map(({ itemBarcodes = '', ...line }) => ({ ...pick(line, LINE), itemBarcode: itemBarcodes.split(',') }));

/** Returns when the goods of an order arrived: for a seeded order the next morning. */
function arrivalOf(order: Fields, { time }: World): string | undefined {
  const { inDate, requestOrderTransferState, orderCreateTime, transferOutFids } = order;
  const arrives = dayjs(order.requestOrderCreateTime ?? orderCreateTime)
    .add(1, 'day')
    .format('YYYY-MM-DD 06:30:00');
  const hasArrived = !transferOutFids && requestOrderTransferState !== '待处理' && arrives <= time();
  return inDate ?? (hasArrived ? arrives : undefined);
}

const read = takes(steps.read.fields, (incoming, world) => {
  // Only lists and the calendar tell when the goods have arrived.
  const { requestDetails, inDate: _, ...order }: Fields = steps.read(incoming, world);
  const details = savedLines(requestDetails).map((line, i) => {
    const stored = requestDetails[i];
    const sent = sentOf(order, stored, i);
    return { ...line, ...(sent && { itemOutUseQty: sent, itemOutReceivedUseQty: receivedOf(order, stored, i) }) };
  });
  return { ...pick(order, HEAD), requestDetails: details };
});

/** Saves a requisition, and returns it under its own field names. A new one waits to be sent. */
const save = takes(steps.save.fields, (incoming, world) => {
  const { orderFid, orderTotalMoney, ...order }: Fields = steps.save(incoming, world);
  const { requestOrderTransferState = '待处理', requestOrderSettlementState } = order;
  const states = { requestOrderTransferState, requestOrderSettlementState: requestOrderSettlementState ?? 0 };
  world.documents('request').note(orderFid, states);
  return { requestOrderFid: orderFid, money: orderTotalMoney, requestOrderSettlementState };
});

const find = takes(steps.find.fields, (incoming, world) => {
  // `branchNum` is the branch that the user works at; `branchNums` filters the orders.
  const { branchNum: _, offset = 0, limit = 1000, ...body } = incoming.body;
  const all = steps.find({ ...incoming, body: { ...body, offset: 0, limit: 1000 } }, world);
  const linesOf = (row: Fields): Fields[] => world.documents('request').read(row.orderFid).details;
  const piecesOf = (row: Fields): number => linesOf(row).reduce((total, { itemUseQty }) => total + itemUseQty, 0);
  const imageOf = (itemNum: number) => world.goods.find((item) => item.itemNum === itemNum)?.posImageDTOS?.[0];
  return {
    requestOrders: page(all, { offset, limit }).map((row: Fields) => ({
      ...pick(row, HEAD),
      transferOutFids: transfersFor(world, row.orderFid).map(({ orderFid }) => orderFid),
      inDate: arrivalOf(row, world),
      requestOrderUseQty: piecesOf(row),
      posImages: linesOf(row).map(({ itemNum }) => ({ itemNum, ...imageOf(itemNum) })),
    })),
    totalMoney: all[0]?.totalMoney ?? 0,
    totalFeeMoney: 0,
    totalBillingFeeMoney: 0,
    totalUseQty: all.reduce((total: number, row: Fields) => total + piecesOf(row), 0),
  };
});

interface CheckedLine {
  itemNum: number;
  /** Left out where the quantity is that of the use unit. */
  itemRate?: number;
  itemQty: number;
}

/** Returns the first rule that an order breaks. */
const check = takes(
  [
    ...['requestOrderCheckItems', 'branchNum', 'centerBranchNum', 'orderFid'],
    ...['itemDepartment', 'add', 'forceTypeFlag', 'audit', 'requestBatchId'],
  ] as const,
  ({ body }, world) => {
    const failing = (broken: (item: World['goods'][number], line: CheckedLine) => boolean) =>
      (body.requestOrderCheckItems as CheckedLine[]).flatMap((line) => {
        const item = world.goods.find(({ itemNum }) => itemNum === line.itemNum);
        return item && broken(pricedAt(world, body.branchNum, item), line)
          ? { itemNum: line.itemNum, itemName: item.itemName, itemLastQty: item.dcmRequestMultiple }
          : [];
      });
    const rules = {
      要货范围校验失败: failing(({ itemDelTag, itemSaleCeaseFlag }) => itemDelTag || !!itemSaleCeaseFlag),
      订购基数校验失败: failing(({ dcmRequestMultiple }, { itemQty, itemRate = 1 }) => {
        const quantity = quotient(itemQty, itemRate);
        return toMultiple(quantity, dcmRequestMultiple, 'up') !== quantity;
      }),
    };
    const broken = Object.entries(rules).find(([, itemNums]) => itemNums.length);
    return { checkType: broken?.[0] ?? '校验成功', itemNums: broken?.[1] ?? [] };
  },
);

/** The ordering calendar: shops order until four in the afternoon for the next morning. Others may, but needn't. */
const calendar = takes(['dateType', 'branchNumString', 'dateFrom', 'dateTo', 'stateCodes'], ({ query }, world) => {
  const byArrival = query.dateType === '采购日';
  const mustOrder = SHOPS.includes(Number(query.branchNumString));
  const orders = world
    .documents('request')
    .find({ branchNums: query.branchNumString, orderState: query.stateCodes, limit: 1000 });
  const from = dayjs(query.dateFrom).subtract(byArrival ? 1 : 0, 'day');
  const days = dayjs(query.dateTo).diff(query.dateFrom, 'day') + 1;
  return Array.from({ length: days }, (_, i) => {
    const requestDate = from.add(i, 'day').format('YYYY-MM-DD');
    const arrives = from.add(i + 1, 'day');
    const order = orders.find(({ orderCreateTime }) => orderCreateTime.startsWith(requestDate));
    return {
      requestDate,
      requestOrderPurchaseDate: arrives.format('YYYY-MM-DD'),
      deadTime: order || !mustOrder ? undefined : `${requestDate} 16:00:00`,
      requestBatchId: batches[0]!.id,
      requestBatchName: batches[0]!.name,
      orderFid: order?.orderFid ?? '',
      inDate: order && arrivalOf(order, world),
    };
  });
});

const batch = {
  sendBranchNum: 2,
  sendBranchName: '城南配送中心',
  requestBatchDetails: [],
  requestBatchItemCategory: '',
  startTime: '2026-01-01 06:00:00',
  deadTime: '2026-01-01 16:00:00',
};
const batches = [
  { ...batch, id: 1, name: '日配生鲜', transferDay: 1, requestBatchType: 1, requestBatch: '按天', requestBatchDay: 1 },
  {
    ...batch,
    id: 2,
    name: '厂家直供',
    transferDay: 3,
    requestBatchType: 2,
    requestBatch: '按周',
    requestBatchWeek: '周一,周四',
  },
];

/** The goods that a shop may order, as it sells them. Services and kits aren't sent, and some goods are stopped. */
const orderable = (world: World, branchNum: unknown) =>
  world
    .offered()
    .map((item) => pricedAt(world, branchNum, item))
    .filter((item) => isStocked(item) && !STATES.停售!(item) && !STATES.停购!(item));

/** Whether a branch has less of a product than leaves it in a week. */
const isLow = ({ storehouses, stock }: World, branchNum: unknown, itemNum: number): boolean => {
  const main = storehouses.find((each) => each.branchNum === Number(branchNum));
  return (stock.get(`${branchNum}1/${itemNum}`) ?? 0) < leavingWeekly(main, itemNum);
};

/** Proposes goods that are running low in a shop. Those that are ordered in certain quantities are left out. */
const runningLow = ({ branchNum, categoryCodes, requestUseQty }: Fields, world: World): Fields[] =>
  orderable(world, branchNum)
    .filter(
      (item) =>
        !item.itemRequestLowerLimit &&
        !item.dcmRequestMultiple &&
        isLow(world, branchNum, item.itemNum) &&
        (!categoryCodes || categoryCodes.includes(item.itemCategoryCode)),
    )
    .slice(0, 12)
    .map(({ itemNum, itemTransferUnit: itemUseUnit, itemTransferRate: itemUseRate = 1 }, i) => ({
      itemNum,
      itemUseQty: requestUseQty ?? (i + 1) % 3,
      itemUseUnit,
      itemUseRate,
    }));

/** The centre's proposal for a cycle: some of all goods that are running low. */
const proposal = takes(['requestBatchId', 'branchNum', 'centerBranchNum'], ({ query }, world) => {
  const cycle = batches.find(({ id }) => id === Number(query.requestBatchId));
  if (!cycle) return null;
  const today = dayjs(world.clock());
  return {
    name: cycle.name,
    requestDate: today.format('YYYY-MM-DD'),
    deadTime: today.format('YYYY-MM-DD 16:00:00'),
    transferDate: today.add(cycle.transferDay, 'day').format('YYYY-MM-DD'),
    details: orderable(world, query.branchNum)
      .filter(({ itemNum }) => isLow(world, query.branchNum, itemNum))
      .slice(0, 12)
      .map(({ itemNum, itemTransferRate = 1 }) => ({ itemNum, itemQty: itemTransferRate * 2 })),
  };
});

export const requests = area({
  prefix: '/vireon-center/v2/chain/',
  payload: 'content',
  calls: {
    'POST requestOrder/find': find,
    'GET requestOrder/read/:id': read,
    'GET requestOrder/readDetails/:id': answers(read, ({ requestDetails }) =>
      requestDetails.map(({ boundGood: _, ...line }: Fields) => line),
    ),
    'POST requestOrder/saveOrUpdateV2': save,
    'POST requestOrder/copy': takes(steps.save.fields, ({ body, ...incoming }, world) =>
      save({ ...incoming, body: { ...body, orderFid: '', orderUuid: undefined } }, world),
    ),
    'POST requestOrder/delete/:id': steps.remove,
    'POST requestOrder/revoke': takes(steps.void.fields, (incoming, world) => {
      const { requestOrderTransferState } = world.documents('request').read(incoming.body.orderFid);
      if (requestOrderTransferState !== '待处理') throw new Refusal('要货单已发货，不能作废');
      steps.void(incoming, world);
    }),
    'POST requestOrder/checkOrder': check,
    'POST requestOrder/checkMustRepeat': takes(
      ['orderFid', 'branchNum', 'centerBranchNum', 'itemDepartment', 'add', 'requestOrderCheckItems', 'forceTypeFlag'],
      () => ({ checkType: '校验成功', itemNums: [] }),
    ),
    'GET requestOrder/countUnSettlement/:branch': () => 0,
    'GET requestOrder/findOutItem': takes(['branchNum', 'day', 'requestBatchId'], ({ query }, world) =>
      orderable(world, query.branchNum)
        .filter(({ itemNum }) => world.stock.get(`${query.branchNum}1/${itemNum}`) === 0)
        .map(({ itemNum, itemTransferRate = 1 }) => ({
          itemNum,
          itemQty: 2 * itemTransferRate,
          itemCenterQty: stockIn(world, itemNum, [CENTRE]),
        })),
    ),
    'POST requestOrder/batchAudit': takes(['orderFids', 'operator', 'removedDetails'], ({ body, account }, world) => {
      const orders = world.documents('request');
      checkRight(account, '要货单审核');
      for (const orderFid of body.orderFids) checkBranches(account, orders.read(orderFid));
      for (const orderFid of body.orderFids) {
        const isRemoved = ({ itemNum }: Fields) =>
          body.removedDetails.some((line: Fields) => line.requestOrderFid === orderFid && line.itemNum === itemNum);
        const details = orders.read(orderFid).details.filter((line: Fields) => !isRemoved(line));
        orders.save(complete({ details }, world), { id: orderFid, auditor: account.name });
      }
      return body.orderFids;
    }),
    'POST requestOrder/merge': takes(['orderFids', 'operator'], ({ body, account }, world) => {
      const orders = world.documents('request');
      const [first, ...others] = body.orderFids.map((orderFid: string) => orders.read(orderFid));
      checkBranches(account, first);
      if (others.some(({ branchNum }: Fields) => branchNum !== first.branchNum))
        throw new Refusal('不同门店的要货单不能合并');
      const details = [first, ...others]
        .flatMap((order) => order.details)
        .map((line: Fields, i) => ({ ...line, orderDetailNum: i + 1 }));
      orders.save(complete({ details }, world), { id: first.orderFid });
      for (const { orderFid } of others) orders.remove(orderFid);
      return body.orderFids;
    }),
    'POST requestOrder/unAuto': takes(GUIDE, ({ body }, world) => runningLow(body, world)),
    'POST requestOrder/auto': takes(['branchNum', 'centerBranchNum', 'appUserDTO'], ({ body }, world) => {
      const { branchNum, centerBranchNum: outBranchNum, appUserDTO } = body;
      const details = runningLow({ branchNum, requestUseQty: 2 }, world);
      const fields = complete({ branchNum, outBranchNum, orderMemo: '自动补货', details }, world);
      world.documents('request').save(fields, { creator: appUserDTO.appUserName });
    }),
    'GET requestOrder/findBill/:id': ({ params }, world) => ({
      out_orders: transfersFor(world, params.id!).map(({ orderFid, orderTotalMoney: money }) => ({ orderFid, money })),
      inner_orders: [],
    }),
    'GET requestordercalendar/find': calendar,
    'GET requestordercalendar/read': proposal,
    'GET requestorderitem/read': takes(['centerBranchNum', 'itemNum', 'branchNum'], ({ query }, world) => {
      const [itemNum, branchNum] = [Number(query.itemNum), Number(query.branchNum)];
      const sold = (days: number, ago = 1) => soldWithin(world, branchNum, days, ago)(itemNum).pieces;
      const { waiting } = orderedSince(world, branchNum)(itemNum);
      const weekdays = [7, 14, 21, 28].map((ago) => sold(1, ago));
      return {
        yesSaleQty: sold(1),
        sevenAvgQty: average(sold(7), 7),
        fourTeenAvgQty: average(sold(14), 14),
        lastWeekQty: weekdays[0],
        lastFourWeekAvgQty: average(sum(weekdays), 4),
        requestQty: waiting,
        onroadQty: underWayTo(world, branchNum)(itemNum),
        inventoryCenterQty: stockIn(world, itemNum, [Number(query.centerBranchNum)]),
      };
    }),
    'POST reserve/saveRequestOrder': takes(
      ['branchNum', 'orderMemo', 'orderUuid', 'reserveOrderFid', 'user', 'orderCreator', 'dateFrom', 'dateTo'],
      ({ body, account }, world) => {
        const { branchNum, orderMemo, orderUuid, reserveOrderFid } = body;
        const details = reservations(world, reserveOrderFid, branchNum)
          .filter(({ reserveAmount }) => reserveAmount > 0)
          .map(({ itemNum, reserveAmount, itemTransferRate = 1, itemTransferUnit, itemTransferPrice = 0 }) => ({
            itemNum,
            itemUseQty: reserveAmount,
            itemUseUnit: itemTransferUnit,
            itemUseRate: itemTransferRate,
            itemQty: reserveAmount * itemTransferRate,
            itemPrice: itemTransferPrice,
            itemUsePrice: itemTransferPrice * itemTransferRate,
          }));
        if (!details.length) throw new Refusal('没有差异数量');
        const fields = complete({ branchNum, outBranchNum: 2, orderMemo, details }, world);
        world.documents('request').save(fields, { uuid: orderUuid, creator: account.name });
      },
    ),
  },
});

// Reservations

/** The goods that a shop can reserve before a feast, with its reservations. */
function reservations(world: World, orderFid: string, branchNum: number): Fields[] {
  const { name: orderName, dateFrom, dateTo } = activity(world);
  return world
    .offered()
    .filter(({ itemCategoryCode }) => itemCategoryCode === '0104')
    .map((item) => {
      const amount = world.kept.get(`reserve/${branchNum}/${item.itemNum}`) as number | undefined;
      return {
        ...item,
        orderFid: orderFid || activity(world).orderFid,
        orderName,
        dateFrom,
        dateTo,
        branchNum: Number(branchNum),
        reserveAmount: amount ?? 0,
        proponentAmount: 6,
        lowerLimit: 2,
        upperLimit: 60,
        baseAmount: 2,
        totalAmount: 500,
        reserveTotalAmount: 500 - (amount ?? 0),
        discountPriceType: 0,
        discountValue: item.itemTransferPrice,
      };
    });
}

const activity = ({ clock }: World) => ({
  orderFid: 'YD0001',
  name: '浆果季预订',
  dateFrom: dayjs(clock()).subtract(3, 'day').format('YYYY-MM-DD 00:00:00'),
  dateTo: dayjs(clock()).add(10, 'day').format('YYYY-MM-DD 23:59:59'),
});

function reserve({ kept }: World, { branchNum, itemNum, reserveAmount, upperLimit, baseAmount, itemName }: Fields) {
  if (upperLimit && reserveAmount > upperLimit) throw new Refusal(`${itemName}超过预订上限`);
  if (baseAmount && reserveAmount % baseAmount) throw new Refusal(`${itemName}不是预订基数的整数倍`);
  kept.set(`reserve/${branchNum}/${itemNum}`, reserveAmount);
}

const reserved = takes(
  ['orderFid', 'branchNum', 'var', 'dateFrom', 'dateTo', 'dateType', 'findDiffData', ...PAGE],
  ({ query }, world) => {
    const rows = reservations(world, query.orderFid!, Number(query.branchNum))
      .filter(({ reserveAmount, itemName }) => reserveAmount > 0 && itemName.includes(query.var ?? ''))
      .map((row) => ({ ...row, requestUseQty: 0, requestDiffUseQty: row.reserveAmount }));
    const sum = (of: (row: Fields) => number) => rows.reduce((total, row) => total + of(row), 0);
    const sums = {
      count: rows.length,
      reserveAmountSum: sum(({ reserveAmount }) => reserveAmount),
      reserveMoneySum: sum(
        ({ reserveAmount, itemTransferRate, itemBranchTransferPrice }) =>
          reserveAmount * itemTransferRate * itemBranchTransferPrice,
      ),
    };
    return rows.map((row, i) => (i ? row : { ...row, ...sums }));
  },
);

const categories = takes(CATEGORY_QUERY, ({ query }, world) => categoriesWith(query, world));

/** Further data that requisitions need. */
export const requestBasics = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'GET findPolicyPromotionQuantity/:out/:branch': (_, world) => transferPolicies(world.goods),
    'GET requestCategory/find': categories,
    'GET requestCategory/findOverdue': takes(CATEGORY_QUERY, (_, world) => ({
      itemCount: 4,
      itemCategories: world.categories.filter(({ categoryCode }) => categoryCode === '07'),
    })),
    'GET requestDepartment/find': takes(CATEGORY_QUERY, ({ query }) =>
      ['生鲜部', '食百部']
        .filter((name) => !query.itemDepartment || query.itemDepartment.split(',').includes(name))
        .map((itemDepartmentName) => ({ itemDepartmentName })),
    ),
    'GET requestBatch/find': takes(['branchNum', 'all', 'headOffice'], () => batches),
    'GET item/reportAddress': takes(['item_num'], ({ query, account }, world) => {
      const { itemNum, itemName, itemUnit } = world.goods.find((item) => item.itemNum === Number(query.item_num))!;
      const shops = SHOPS.filter((shop) => worksAt(account, shop));
      const soldIn = (days: number) =>
        `${cents(sum(shops.map((shop) => soldWithin(world, shop, days, 1)(itemNum).pieces)))}${itemUnit}`;
      const facts = new URLSearchParams({
        商品: itemName,
        昨日销量: soldIn(1),
        近七天销量: soldIn(7),
        近三十天销量: soldIn(30),
        门店库存: `${cents(stockIn(world, itemNum, shops))}${itemUnit}`,
      });
      return outsideAddress(world, `/outside/goods-report?${facts}`);
    }),
    'GET item/findFather/:item': ({ params }, world) => kitOf(world, Number(params.item)),
    'GET itemData/get/itemNum/:item/branchNum/:branch': takes(
      ['isQueryToday', 'isQueryThreeQty', 'isQueryYesday', 'isQuerySaleQty', 'isQueryInventory', 'isQueryLastWeekQty'],
      ({ params }, world) => ({
        posYesSaleQty: soldWithin(world, Number(params.branch), 1, 1)(Number(params.item)).pieces,
        posThreeSaleQty: average(soldWithin(world, Number(params.branch), 3, 1)(Number(params.item)).pieces, 3),
        itemTransferRate: world.goods.find(({ itemNum }) => itemNum === Number(params.item))?.itemTransferRate,
        itemInventoryQty: world.stock.get(`${params.branch}1/${params.item}`) ?? 0,
      }),
    ),
    'GET weather/find': takes(['dateTo', 'dateFrom', 'branchNum'], ({ query }) =>
      Array.from({ length: dayjs(query.dateTo).diff(query.dateFrom, 'day') + 1 }, (_, i) => ({
        day: dayjs(query.dateFrom).add(i, 'day').format('YYYY-MM-DD'),
        day_weather: ['晴', '多云', '小雨'][i % 3],
        night_air_temperature: '12',
        day_air_temperature: '21',
      })),
    ),
    'GET assisItemAppInfor': () => ({}),

    'GET findReserveRequest': takes(
      ['var', 'branchNum', 'orderFid', 'dateFrom', 'dateTo', 'dateType', ...PAGE],
      ({ query }, world) =>
        [activity(world)].filter(({ name }) => name.includes(query.var ?? '') && !Number(query.offset)),
    ),
    'GET reserveRequestItemCategory': takes(['branchNum', 'orderFid'], (_, world) =>
      world.categories.filter(({ categoryCode }) => '0104'.startsWith(categoryCode)),
    ),
    'GET reserve/findByOrder': takes(['orderFid', 'branchNum'], ({ query }, world) =>
      reservations(world, query.orderFid!, Number(query.branchNum)),
    ),
    'GET reserve/find': reserved,
    'POST reserve/findV2': takes(
      ['orderFid', 'branchNum', 'var', 'dateFrom', 'dateTo', 'categoryCodes', ...PAGE],
      ({ body }, world) =>
        page(
          reservations(world, body.orderFid, body.branchNum).filter(({ itemName }) =>
            itemName.includes(body.var ?? ''),
          ),
          body,
        ),
    ),
    'POST reserve/saveOrUpdate': takes(RESERVATION, ({ body }, world) => reserve(world, body)),
    'POST reserve/saveOrUpdateBatch': takes(RESERVATION, ({ body }, world) => {
      for (const line of [body].flat()) reserve(world, line);
    }),
  },
});

/** Returns the kit of a product, followed by its parts. */
export function kitOf({ goods }: World, part: number): number[] {
  const kit = goods.find(
    ({ itemNum, posItemKits = [] }) =>
      posItemKits.length > 0 && (itemNum === part || posItemKits.some((each) => kitNum(each) === part)),
  );
  return kit ? [kit.itemNum, ...kit.posItemKits!.map(kitNum)] : [];
}
const kitNum = (part: object): number => (part as { kitItemNum: number }).kitItemNum;
