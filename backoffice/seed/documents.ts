import { before } from '../clock';
import { complete } from '../documentFields';
import type { DocumentKind, Fields, KindOptions } from '../documents';
import type { World } from '../world';
import type { SeedGoods } from './goods';
import { seeded } from './random';

const CENTRE = 2;
const SHOPS = [11, 12, 21];

type Random = ReturnType<typeof seeded>;
interface Kind extends KindOptions {
  /** The fields that name the branches concerned: who works for one of them sees the document. */
  branches: string[];
  /** Whose unit, rate and price of the goods its lines take. */
  trade: 'Transfer' | 'Purchase' | 'Wholesale';
  /** What a document of last month begins with; the newest still wait to be audited. */
  header: (random: Random, waits: boolean) => Fields;
}

const kindsOfDocuments = <Name extends string>(kinds: Record<Name, Kind>) => kinds;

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
    states: { making: 1, audited: 2, void: 3 },
    branches: ['branchNum', 'outBranchNum'],
    trade: 'Transfer',
    header: ({ pick }) => atShop(pick, { outBranchNum: CENTRE, requestOrderTransferState: '待处理' }),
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
    series: 'WO',
    branches: ['branchNum'],
    trade: 'Wholesale',
    header: ({ pick }) => ({ branchNum: CENTRE, storehouseNum: 21, clientFid: pick(['C001', 'C002', 'C003', 'C004']) }),
  },
});
export type KindName = keyof typeof documentKinds;

function atShop(pick: Random['pick'], others: Fields): Fields {
  const branchNum = pick(SHOPS);
  return { branchNum, storehouseNum: branchNum * 10 + 1, ...others };
}

const cents = (money: number) => Math.round(money * 100) / 100;

/** A line in the unit that this trade works in. */
function line(item: SeedGoods, trade: Kind['trade'], itemUseQty: number, lot?: string): Fields {
  const itemUseRate = item[`item${trade}Rate`]!;
  const itemPrice = item[`item${trade}Price`]!;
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

/** Three a day for a month. Those of the last two days wait to be audited, and now and then one was void. */
export function seedMonth(name: KindName, kind: DocumentKind, world: World): void {
  const { header, trade } = documentKinds[name];
  const random = seeded(name.length * 7919);
  for (let days = DAYS; days > 0; days -= 1) {
    const waits = days <= 2;
    for (const time of TIMES) {
      const fields = header(random, waits);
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
      const id = document[kind.key];
      if (waits) continue;
      kind.audit(id, '陈晨', made);
      if (random.between(1, 20) === 1) kind.void(id);
    }
  }
}
