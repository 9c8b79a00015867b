import { before } from '../clock';
import { complete } from '../documentFields';
import type { DocumentKind, Fields, KindOptions } from '../documents';
import type { WireNames } from '../wireNames';
import type { World } from '../world';
import type { SeedGoods } from './goods';
import { seeded } from './random';

const CENTRE = 2;
const SHOPS = [11, 12, 21];

type Random = ReturnType<typeof seeded>;
/** The documents of other kinds, for those that belong to one. */
interface Others {
  documents(name: string): Pick<DocumentKind, 'find'>;
}

export interface DocumentKindSeed extends KindOptions {
  /** The fields that name the branches concerned: who works for one of them sees the document. */
  branches: string[];
  /** Whose unit, rate and price of the goods its lines take. */
  trade: keyof typeof PRICES;
  /** What a document of last month begins with; the newest still wait to be audited. */
  header: (random: Random, waits: boolean, others: Others) => Fields;
  /** What has become of audited ones since, where they go on. */
  ends?: string[];
  wire?: WireNames;
}

const PRICES = {
  Transfer: 'itemTransferPrice',
  Purchase: 'itemPurchasePrice',
  Wholesale: 'itemWholesalePrice',
  Inventory: 'itemInventoryCostPrice',
} as const;

const kindsOfDocuments = <Name extends string>(kinds: Record<Name, DocumentKindSeed>) => kinds;

/** A new kind of document is an entry here and its paths in an area. */
export const documentKinds = kindsOfDocuments({
  transferOut: {
    series: 'MO',
    branches: ['outBranchNum', 'branchNum'],
    trade: 'Transfer',
    header: ({ pick }, waits) => ({
      outBranchNum: CENTRE,
      branchNum: pick(SHOPS),
      storehouseNum: 21,
      outOrderInState: waits ? '待处理' : pick(['待处理', '部分调入', '全部调入']),
    }),
  },
  transferIn: {
    series: 'MI',
    branches: ['branchNum', 'outBranchNum'],
    trade: 'Transfer',
    header: ({ pick }) => atShop(pick, { outBranchNum: CENTRE }),
  },
  request: {
    series: 'YH',
    states: { making: [1, '制单'], audited: [2, '制单|审核'], void: [3, '制单|审核|作废'] },
    askedAs: { audited: 3, void: 7 },
    branches: ['branchNum', 'outBranchNum'],
    trade: 'Transfer',
    header: ({ pick }, waits) => ({
      ...atShop(pick, { outBranchNum: CENTRE }),
      requestOrderTransferState: waits ? '待处理' : pick(['待处理', '部分发货', '全部发货']),
      requestOrderSettlementState: 0,
    }),
    wire: { names: { orderCreateTime: 'requestOrderCreateTime' }, lines: 'requestDetails' },
  },
  innerApply: {
    series: 'NB',
    states: {
      making: [1, '制单'],
      audited: [3, '待批复'],
      approved: [7, '批复'],
      executed: [15, '同意'],
      rejected: [19, '拒绝'],
      void: [7, '制单|审核|作废'],
    },
    askedAs: { audited: 1, approved: 2, executed: 3, rejected: 4, making: 5, void: 6 },
    ends: ['approved', 'executed', 'rejected', 'void'],
    branches: ['branchNum', 'outBranchNum'],
    trade: 'Transfer',
    header: ({ pick }) => {
      const orderType = pick(['直调申请', '退货申请']);
      const { branchNum, storehouseNum } = atShop(pick);
      const other = pick(SHOPS.filter((shop) => shop !== branchNum));
      const outBranchNum = orderType === '直调申请' ? other : CENTRE;
      return { branchNum, storehouseNum, outBranchNum, orderType, orderReason: '1', orderReasonName: '货品损坏' };
    },
    wire: {
      head: 'innerOrder',
      line: 'innerOrderDetail',
      lines: 'innerOrderDetails',
      names: { orderState: 'innerOrderStateCode' },
    },
  },
  adjustment: {
    series: 'AD',
    branches: ['branchNum'],
    trade: 'Inventory',
    header: ({ pick }) =>
      atShop(pick, {
        adjustmentReasonCode: '01',
        adjustmentReasonName: '损耗',
        adjustmentOrderDirection: '出库',
      }),
  },
  stockTaking: {
    series: 'PD',
    branches: ['branchNum'],
    trade: 'Inventory',
    header: ({ pick }) =>
      atShop(pick, { checkOrderScope: '自定义盘点', checkOrderUnit: '库存单位', checkOrderExtendParam: {} }),
  },
  countingTask: {
    series: 'PR',
    branches: ['branchNum'],
    trade: 'Inventory',
    header: ({ pick }, waits) =>
      atShop(pick, {
        orderScope: '类别盘点',
        orderUnit: '库存单位',
        orderExtendParam: {},
        orderStatus: waits ? '预盘中' : '复盘完成',
      }),
    wire: { head: 'checkOrder', names: { orderFid: 'checkOrderMissionFid' } },
  },
  shelfCount: {
    series: 'YP',
    branches: ['branchNum'],
    trade: 'Inventory',
    header: ({ pick, between }, waits, others) => {
      const { branchNum, storehouseNum, orderFid } = pick(
        others.documents('countingTask').find({ orderCreator: '小林', limit: 6 }),
      );
      return {
        branchNum,
        storehouseNum,
        orderMissionFid: orderFid,
        orderType: '预盘单',
        orderStatus: waits ? '预盘中' : '预盘完成',
        finish: !waits,
        orderFirstOperator: '小林',
        orderShelveNum: `A${between(1, 30)}`,
      };
    },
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
  },
  purchase: {
    series: 'PO',
    branches: ['branchNum'],
    trade: 'Purchase',
    header: ({ between }) => ({ branchNum: CENTRE, storehouseNum: 21, supplierNum: between(101, 108) }),
  },
  receive: {
    series: 'PI',
    branches: ['branchNum'],
    trade: 'Purchase',
    header: ({ between }) => ({ branchNum: CENTRE, storehouseNum: 21, supplierNum: between(101, 108) }),
  },
  wholesale: {
    series: 'WB',
    states: { making: [1, '制单'], audited: [3, '审核'], void: [7, '作废'] },
    branches: ['branchNum'],
    trade: 'Wholesale',
    header: ({ pick }, waits) => ({
      ...toClient(pick),
      orderSaleState: waits ? '未收货' : pick(['未收货', '部分发货', '发货完成']),
      orderSettlementState: waits ? 0 : pick([0, 1, 2]),
    }),
    wire: {
      head: 'wholesaleBook',
      line: 'bookDetail',
      lines: 'wholesaleBookDetails',
      names: {
        ...Object.fromEntries(['Unit', 'Code', 'Spec', 'Name'].map((name) => [`item${name}`, `bookDetailItem${name}`])),
        deadline: 'wholesaleBookPurchaseDate',
        innerNo: 'wholesaleBookInnerNo',
        totalMoney: 'wholesaleBookAllMoney',
        totalCount: 'wholesaleBookAllCount',
      },
    },
  },
  sale: {
    series: 'WO',
    states: { making: [1, '制单'], audited: [3, '审核'], void: [5, '作废'] },
    branches: ['branchNum'],
    trade: 'Wholesale',
    header: ({ pick }, waits) => ({ ...toClient(pick), settlementType: waits ? 1 : pick([1, 2, 3]) }),
    wire: { names: { orderFid: 'wholesaleOrderFid', orderTotalMoney: 'wholesaleOrderTotalMoney' } },
  },
  saleReturn: {
    series: 'WR',
    states: { making: [1, '制单'], audited: [3, '审核'], void: [7, '中止'] },
    branches: ['branchNum'],
    trade: 'Wholesale',
    header: ({ pick }) => toClient(pick),
    wire: {
      names: { orderFid: 'wholesaleReturnFid', orderTotalMoney: 'wholesaleReturnTotalMoney', totalMoney: 'allMoney' },
    },
  },
  afterSales: {
    series: 'SH',
    states: {
      making: [1, '制单'],
      audited: [3, '待批复'],
      approved: [7, '批复通过'],
      rejected: [19, '批复不通过'],
    },
    ends: ['approved', 'rejected'],
    branches: ['branchNum'],
    trade: 'Wholesale',
    header: ({ pick }) => ({ ...toClient(pick), orderType: '退货申请', orderReason: pick(['货品损坏', '少发']) }),
    wire: { head: 'innerOrder', line: 'innerOrderDetail', lines: 'whsInnerOrderDetails' },
  },
});
export type KindName = keyof typeof documentKinds;

const toClient = (pick: Random['pick']): Fields => ({
  branchNum: CENTRE,
  storehouseNum: 21,
  clientFid: pick(['C001', 'C002', 'C003', 'C004']),
  orderSeller: '小林',
});

function atShop(pick: Random['pick'], others: Fields = {}): Fields {
  const branchNum = pick(SHOPS);
  return { branchNum, storehouseNum: branchNum * 10 + 1, ...others };
}

const cents = (money: number) => Math.round(money * 100) / 100;

/** A line in the unit that this trade works in. */
function line(item: SeedGoods, trade: DocumentKindSeed['trade'], itemUseQty: number, lot?: string): Fields {
  const itemUseRate = item[`item${trade}Rate`]!;
  const itemPrice = item[PRICES[trade]]!;
  const itemQty = itemUseQty * itemUseRate;
  return {
    itemNum: item.itemNum,
    itemUseUnit: item[`item${trade}Unit`],
    itemUseRate,
    itemUseQty,
    itemQty,
    itemPrice,
    itemUsePrice: cents(itemPrice * itemUseRate),
    itemMoney: cents(itemPrice * itemQty),
    itemLotNumber: lot ?? '',
  };
}

const DAYS = 30;
const TIMES = ['08:12:30', '10:45:00', '15:20:10'];

/** Three a day for a month. Those of the last two days wait for somebody, and now and then one was void. */
export function seedMonth(name: KindName, kind: DocumentKind, world: World): void {
  const { header, trade, ends }: DocumentKindSeed = documentKinds[name];
  const random = seeded(name.length * 7919);
  for (let days = DAYS; days > 0; days -= 1) {
    const waits = days <= 2;
    for (const time of TIMES) {
      const fields = header(random, waits, world);
      const details = Array.from({ length: random.between(2, 7) }, () => {
        const item = random.pick(world.goods);
        const lot = world.lots.find(
          ({ itemNum, storehouseNum, lotAmount }) =>
            itemNum === item.itemNum && storehouseNum === fields.storehouseNum && lotAmount > 0,
        );
        return line(item, trade, random.between(1, 8), lot?.lotNumber);
      });
      const made = before(world.clock(), days, time);
      const document = kind.add(complete({ ...fields, details, orderCreator: '小林', orderMemo: '' }, world), made);
      const id = document.orderFid;
      // Where somebody has to answer, the first of each day already waits for that.
      if (waits && !(ends && time === TIMES[0])) continue;
      kind.audit(id, '陈晨', made);
      if (waits) continue;
      if (ends) kind.move(id, 'audited', random.pick(ends));
      else if (random.between(1, 20) === 1) kind.void(id);
    }
  }
}
