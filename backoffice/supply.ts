import type { Dayjs } from 'dayjs';
import { moneyOf } from './documentFields';
import type { Fields } from './documents';
import { kindNamed, TRADE_PRICES } from './kinds';
import { receivedOf, sentOf } from './requested';
import { billsOn } from './seed/bills';
import { clients, SALESPEOPLE } from './seed/chain';
import { CENTRE, HEAD_OFFICE, isStocked, SHOPS } from './seed/documents';
import type { SeedGoods } from './seed/goods';
import type { World } from './world';

interface Source {
  /** The kind of document that tells the figure. */
  kind: string;
  /** The field with the branch that it belongs to; `branchNum` unless given. */
  branch?: string;
  /** Returns how much of a line counts; all unless given. */
  part?: (document: Fields, line: Fields, place: number) => number;
  /** Returns what counts instead of its lines. Goods that are gone have amounts below 0. */
  lines?: (document: Fields) => Fields[];
  /**
   * The figure of days without documents, by branch, as a share of what customers buy. At the centre and at head office
   * this is what the customers of all shops buy.
   */
  usual: Record<number, number>;
}

const atShops = (part: number): Record<number, number> => Object.fromEntries(SHOPS.map((shop) => [shop, part]));
/** Only the first shop buys and sells for itself. */
const [TRADER] = SHOPS as [number];

/** Returns the goods of which an audited count has found more (1) or fewer (-1) than there should be. */
const counted =
  (direction: 1 | -1) =>
  ({ orderAuditTime, details }: Fields): Fields[] =>
    (orderAuditTime ? (details as Fields[]) : [])
      .filter(({ itemPhaseQty = 0 }) => itemPhaseQty * direction > 0)
      .map((line) => ({ ...line, itemQty: line.itemPhaseQty * (line.itemUseRate ?? 1), itemMoney: undefined }));

/** Returns the goods of an audited adjustment for this reason. */
const adjusted =
  (reason: string) =>
  ({ orderAuditTime, adjustmentReasonName, adjustmentOrderDirection, details }: Fields): Fields[] => {
    const sign = adjustmentOrderDirection === '出库' ? -1 : 1;
    return (orderAuditTime && adjustmentReasonName === reason ? (details as Fields[]) : []).map((line) => ({
      ...line,
      itemQty: line.itemQty * sign,
      itemMoney: moneyOf(line) * sign,
    }));
  };

/**
 * Where each figure comes from that is about orders, deliveries, purchases and sales to companies, or about stock that
 * was found or lost.
 */
const SOURCES = {
  requested: { kind: 'request', usual: atShops(0.8) },
  requestSent: {
    kind: 'request',
    part: (order, line, place) => sentOf(order, line, place) / line.itemUseQty,
    usual: atShops(0.7),
  },
  requestArrived: {
    kind: 'request',
    part: (order, line, place) => receivedOf(order, line, place) / line.itemUseQty,
    usual: atShops(0.7),
  },
  /** What the centre has sent to the branch. */
  delivered: {
    kind: 'transferOut',
    part: ({ outBranchNum }) => Number(outBranchNum === CENTRE),
    usual: { ...atShops(1), [HEAD_OFFICE]: 0.07 },
  },
  arrived: { kind: 'transferIn', usual: { ...atShops(1), [CENTRE]: 0.06, [HEAD_OFFICE]: 0.01 } },
  /** What the branch has sent to others. */
  transferred: {
    kind: 'transferOut',
    branch: 'outBranchNum',
    usual: { ...atShops(0.02), [CENTRE]: 1.07, [HEAD_OFFICE]: 0.13 },
  },
  bought: { kind: 'receive', usual: { [TRADER]: 0.85, [CENTRE]: 1.8, [HEAD_OFFICE]: 0.66 } },
  sentBack: { kind: 'return', usual: atShops(0.07) },
  booked: { kind: 'wholesale', usual: { [TRADER]: 0.35, [CENTRE]: 0.4, [HEAD_OFFICE]: 0.3 } },
  wholesale: { kind: 'sale', usual: { [TRADER]: 0.56, [CENTRE]: 0.73, [HEAD_OFFICE]: 0.55 } },
  /** What came back from companies. */
  takenBack: { kind: 'saleReturn', usual: { [TRADER]: 0.03, [CENTRE]: 0.03, [HEAD_OFFICE]: 0.02 } },
  /** What came back after a claim. */
  claimed: {
    kind: 'afterSales',
    part: ({ orderStateName }, { itemAuditQty = 0, itemQty }) =>
      orderStateName === '批复通过' ? itemAuditQty / itemQty : 0,
    usual: {},
  },
  found: {
    kind: 'stockTaking',
    lines: counted(1),
    usual: { [TRADER]: 0.0025, [CENTRE]: 0.0015, [HEAD_OFFICE]: 0.0006 },
  },
  missed: {
    kind: 'stockTaking',
    lines: counted(-1),
    usual: { [TRADER]: -0.003, [CENTRE]: -0.002, [HEAD_OFFICE]: -0.002 },
  },
  lost: { kind: 'adjustment', lines: adjusted('损耗'), usual: atShops(-0.04) },
  tasted: { kind: 'adjustment', lines: adjusted('试吃'), usual: atShops(-0.0135) },
  gained: { kind: 'adjustment', lines: adjusted('盘盈'), usual: atShops(0.011) },
} satisfies Record<string, Source>;
type SourceName = keyof typeof SOURCES;
const sources = Object.entries(SOURCES) as [SourceName, Source][];

/**
 * The money and the amount of each figure, in base units, and what is left of the money after the costs. For goods that
 * were found or lost it is what customers would have left.
 */
type Supply = Record<`${SourceName}${'Money' | 'Amount' | 'Profit'}`, number>;
export const SUPPLY_NAMES = Object.fromEntries(
  sources.map(([name]) => [name, [`${name}Money`, `${name}Amount`, `${name}Profit`]]),
) as Record<SourceName, [money: keyof Supply, amount: keyof Supply, profit: keyof Supply]>;
export const noSupply = Object.fromEntries(
  Object.values(SUPPLY_NAMES).flatMap((names) => names.map((name) => [name, 0])),
) as Supply;

/** What goods of a document add to a figure. */
export interface Supplied {
  name: SourceName;
  item: SeedGoods;
  money: number;
  amount: number;
  profit: number;
  /** The document. Earlier days have one for each figure. */
  document: Fields;
}

function supplied(name: SourceName, document: Fields, item: SeedGoods, money: number, amount: number): Supplied {
  const { itemCostPrice = 0, itemRegularPrice = 0 } = item;
  // Gains and losses of stock are money at cost.
  const isAtCost = 'lines' in SOURCES[name];
  const profit = isAtCost ? itemRegularPrice * amount - money : money - itemCostPrice * amount;
  return { name, item, money, amount, profit, document };
}

/** On days without documents each product has its turn every fourth day, for four days at once. */
const TURNS = 4;

/** Returns what the goods that customers buy let one expect for a branch on a day without documents. */
function expected(branchNum: number, day: Dayjs): Supplied[] {
  const date = day.format('YYYY-MM-DD');
  const turn = day.date() % TURNS;
  const sold = new Map<SeedGoods, number>();
  for (const shop of SHOPS.includes(branchNum) ? [branchNum] : SHOPS)
    for (const { lines } of billsOn(shop, day))
      for (const { item, amount } of lines)
        if (item.itemNum % TURNS === turn && isStocked(item)) sold.set(item, (sold.get(item) ?? 0) + amount * TURNS);
  return sources.flatMap(([name, { kind, usual }]) => {
    const part = usual[branchNum];
    if (!part) return [];
    const { series, trade } = kindNamed(kind);
    const orderFid = `${series}${date.slice(2).replaceAll('-', '')}${String(branchNum).padStart(4, '0')}`;
    const documents = clients.map(({ clientFid, clientName }) => ({
      orderFid,
      orderCreateTime: `${date} 08:00:00`,
      branchNum,
      clientFid,
      clientName,
      orderSeller: SALESPEOPLE[clientFid],
    }));
    const price = TRADE_PRICES[trade];
    return Array.from(sold, ([item, amount]) => {
      const document = documents[item.itemNum % documents.length]!;
      return supplied(name, document, item, (item[price] ?? 0) * amount * part, amount * part);
    });
  });
}

/**
 * Returns what the documents of a branch tell for a day: that of their audit, or until then and for "制单时间" the one
 * on which they were made. Void documents tell nothing.
 */
export function suppliedBy(world: World, dateType = ''): (branchNum: number, day: Dayjs) => Supplied[] {
  const goods = new Map(world.goods.map((item) => [item.itemNum, item]));
  const known = new Map<string, Supplied[]>();
  let first = '9999';
  for (const [name, { kind, branch = 'branchNum', part, lines }] of sources)
    for (const document of world.documents(kind).all()) {
      const { orderCreateTime, orderAuditTime = orderCreateTime, orderStateName } = document;
      if (orderStateName.includes('作废')) continue;
      const { orderApproveTime = orderAuditTime } = document;
      const date = (dateType === '制单时间' ? orderCreateTime : orderApproveTime).slice(0, 10);
      if (date < first) first = date;
      const key = `${document[branch]} ${date}`;
      const all = known.get(key) ?? [];
      known.set(key, all);
      for (const [place, line] of (lines?.(document) ?? (document.details as Fields[])).entries()) {
        const item = goods.get(Number(line.itemNum));
        const share = part?.(document, line, place) ?? 1;
        const amount = line.itemQty ?? line.itemUseQty * (line.itemUseRate ?? 1);
        if (item && share) all.push(supplied(name, document, item, moneyOf(line) * share, amount * share));
      }
    }
  return (branchNum, day) => {
    const date = day.format('YYYY-MM-DD');
    const key = `${branchNum} ${date}`;
    const lines = known.get(key) ?? (date < first ? expected(branchNum, day) : []);
    known.set(key, lines);
    return lines;
  };
}
