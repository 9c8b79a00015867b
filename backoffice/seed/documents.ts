import { cents } from '../amounts';
import { before, sinceMidnight, stamp } from '../clock';
import { complete } from '../documentFields';
import { type Fields, type FilterRule, listed, type StoredDocuments } from '../documents';
import { type KindDeclaration, kindNamed, type Sample, TRADE_PRICES } from '../kinds';
import type { World } from '../world';
import { clients, isSoldBy, SALESPEOPLE } from './chain';
import { goods, type SeedGoods } from './goods';
import { staffRights } from './privileges';
import { type Random, seeded } from './random';
import { stock } from './stock';

export const HEAD_OFFICE = 99;
export const CENTRE = 2;
export const SHOPS = [11, 12, 21];

/** The place of a document: head office, a shop and the centre in turn, so that all of them have some. */
export const inTurn = ({ step }: Pick<Sample, 'step'>): Fields => {
  const branchNum = [HEAD_OFFICE, SHOPS[0]!, CENTRE][step % TIMES.length]!;
  return { branchNum, storehouseNum: branchNum * 10 + 1 };
};

/** Who sells to clients: mostly the centre, and also head office and a shop. */
export const sellerOf = ({ step }: Pick<Sample, 'step'>): number => {
  const turns = [CENTRE, HEAD_OFFICE, CENTRE, SHOPS[0]!, HEAD_OFFICE, CENTRE];
  return turns[step % turns.length]!;
};

/** The fields of a sale to a client. */
export const toClient = (pick: Random['pick'], sample: Sample): Fields => {
  const { clientFid } = pick(clients);
  return {
    branchNum: sellerOf(sample),
    storehouseNum: sellerOf(sample) * 10 + 1,
    clientFid,
    orderSeller: SALESPEOPLE[clientFid],
  };
};

/** Whether the client of a document belongs to one of these regions. */
export const inRegions: FilterRule = ({ clientFid }, regions) =>
  listed(regions).includes(String(clients.find((client) => client.clientFid === clientFid)?.regionNum));

/** The fields of a document of a shop, with its only storehouse. */
export function atShop(pick: Random['pick'], others: Fields = {}): Fields {
  const branchNum = pick(SHOPS);
  return { branchNum, storehouseNum: branchNum * 10 + 1, ...others };
}

/** Returns a line in the unit of this trade. */
function line(item: SeedGoods, trade: KindDeclaration['trade'], itemUseQty: number, lot?: string): Fields {
  const itemUseRate = item[`item${trade}Rate`]!;
  const itemPrice = item[TRADE_PRICES[trade]]!;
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

/** Returns a seeded line with another quantity, in base units. */
export function inBaseUnits({ itemNum, itemPrice }: Fields, itemQty: number): Fields {
  const itemUseUnit = goods.find((item) => item.itemNum === itemNum)!.itemUnit;
  const itemMoney = cents(itemPrice * itemQty);
  return { itemUseUnit, itemUseRate: 1, itemUseQty: itemQty, itemUsePrice: itemPrice, itemQty, itemMoney };
}

/** Whether goods lie on shelves by themselves, unlike services and kits. */
export const isStocked = ({ itemType = 1 }: SeedGoods): boolean => ![4, 5, 6].includes(itemType);

/** Whether the supplier of a document sells these goods, as others of their category or because users have said so. */
export const isSupplied = (item: SeedGoods, { supplierNum }: Fields): boolean =>
  isStocked(item) && (item.supplierNum === Number(supplierNum) || isSoldBy(supplierNum, item.itemCategoryCode));

/** The most units of a seeded line. */
const MOST = 8;
/** Several documents wait for goods of the same storehouse, so each takes only a part of them. */
const SHARE = 1 / 4;
/** Returns how many units of a trade a waiting document may take out of a storehouse. */
const unitsIn = (place: number, item: SeedGoods, trade: KindDeclaration['trade']): number =>
  Math.floor(((stock.get(`${place}/${item.itemNum}`) ?? 0) * SHARE) / item[`item${trade}Rate`]!);

/** Who makes the documents of each branch. */
const MAKERS: Record<number, string> = { [HEAD_OFFICE]: '陈晨', [CENTRE]: '老钱', 11: '小林', 12: '周敏', 21: '吴悦' };
/** Returns who makes a document. What 小林 has no right to make is that of her manager. */
export function makerOf({ storehouseNum, branchNum }: Fields, right?: string): string {
  const maker = MAKERS[storehouseNum ? Math.floor(storehouseNum / 10) : branchNum] ?? '陈晨';
  return maker === '小林' && right && !staffRights.includes(right) ? '小周' : maker;
}

/** The code of this state in all kinds that others follow. */
const AUDITED = 2;
const DAYS = 30;
const TIMES = ['08:12:30', '10:45:00', '15:20:10'];
const HALF_HOUR = 1_800_000;
/** Returns the time between the documents of today. It is shorter after midnight, so that all of them are of today. */
const pause = (now: number): number => Math.min(HALF_HOUR, sinceMidnight(now) / (TIMES.length + 1));

/**
 * Adds three documents a day for a month. Those of the last two days wait for their audit, and some are void. This
 * happens when they are first read, so their goods are those of the start, whatever users have changed since.
 */
export function seedMonth(name: string, documents: StoredDocuments, world: World): void {
  const {
    header,
    trade,
    ends,
    quick,
    follows,
    line: more,
    whole,
    voided,
    goods: isOffered,
    leaves,
    waitingDays,
    rights,
  } = kindNamed(name);
  const random = seeded(name.length * 7919);
  const followed = follows ? world.documents(follows) : undefined;
  const lotNumbers = new Map<string, string>();
  for (const { itemNum, storehouseNum, lotNumber, lotAmount } of world.lots) {
    const place = `${storehouseNum}/${itemNum}`;
    if (lotAmount > 0 && !lotNumbers.has(place)) lotNumbers.set(place, lotNumber);
  }
  const isFree = ({ requestFid }: Fields) => !requestFid;
  const sources = followed?.find({ dateTo: before(world.clock(), 3, '23:59:59'), limit: 1000 }, isFree) ?? [];
  let step = 0;
  for (let days = DAYS; days > 0; days -= 1) {
    const waits = days <= (waitingDays ?? 2);
    const ago = world.endsToday ? days - 1 : days;
    for (const [i, time] of TIMES.entries()) {
      // The newest document follows the newest source. Nothing follows a void one.
      const source = sources[DAYS * TIMES.length - 1 - step];
      const sample: Sample = {
        step,
        waits,
        days: ago,
        date: (later = 0) => before(world.clock(), ago - later, '').trim(),
        source: source?.orderState === AUDITED ? followed!.read(source.orderFid) : undefined,
        world,
      };
      step += 1;
      const head = header(random, sample);
      if (!head) continue;
      const { details: given, ...fields } = head;
      const left = (item: SeedGoods) => (waits && leaves ? unitsIn(fields.storehouseNum, item, trade) : MOST);
      const offered = goods.filter((item) => (isOffered?.(item, fields) ?? true) && left(item) > 0);
      const own = Array.from({ length: random.between(2, 7) }, () => {
        const item = random.pick(offered);
        const lot = lotNumbers.get(`${fields.storehouseNum}/${item.itemNum}`);
        return line(item, trade, Math.min(random.between(1, MOST), left(item)), lot);
      });
      const once = own.filter(({ itemNum }, at) => own.findIndex((each) => each.itemNum === itemNum) === at);
      const details = (given ?? once).map((each: Fields, index: number) => ({
        ...each,
        ...more?.(each, { ...sample, header: fields, index }),
      }));
      const made = ago
        ? before(world.clock(), ago, time)
        : stamp(world.clock() - (TIMES.length - i) * pause(world.clock()));
      const document = complete(
        { orderCreator: makerOf(fields, rights?.make), orderMemo: '', ...fields, details },
        world,
      );
      const id = documents.add({ ...document, ...whole?.(document) }, made).orderFid;
      // Where somebody has to answer, the first document of each day is already audited.
      if (waits && !((ends || quick) && time === TIMES[0])) continue;
      documents.audit(id, '陈晨', made);
      if (waits) continue;
      if (ends) documents.move(id, 'audited', random.pick(ends));
      else if (random.between(1, 20) === 1) {
        const document = documents.void(id);
        if (voided) documents.note(id, voided(document));
      }
    }
  }
}
