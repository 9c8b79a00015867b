import dayjs from 'dayjs';
import { average, cents, fraction } from '../amounts';
import { area, checkRight, type Incoming, PAGE, page, takes } from '../area';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import { daysBetween } from '../periods';
import { type Sales, salesIn } from '../sales';
import { memberOrderPrice, orderPrice, withCouponPrice, withCouponValue } from '../salesFigures';
import { billsOf } from '../seed/bills';
import { costRight } from '../seed/privileges';
import type { World } from '../world';
import { isLabelled } from './goods';
import { memberFigures } from './members/money';

const withCouponProfit = ({ saleProfit, 券售价 }: Sales): number => cents(saleProfit + 券售价);

/** How the figures of the home page are calculated from sales. */
const FIGURES: Record<string, (sales: Sales) => number> = {
  saleMoney: ({ saleMoney }) => saleMoney,
  saleProfit: ({ saleProfit }) => saleProfit,
  saleCouponMoney: withCouponPrice,
  saleReceiptMoney: withCouponValue,
  saleCouponProfit: withCouponProfit,
  saleProfitRate: ({ saleProfit, saleMoney }) => fraction(saleProfit, saleMoney),
  saleCouponProfitRate: (sales) => fraction(withCouponProfit(sales), withCouponPrice(sales)),
  saleAvgPrice: orderPrice,
  couponSalePrice: (sales) => average(withCouponPrice(sales), sales.saleOrderCount),
  saleOrderCount: ({ saleOrderCount }) => saleOrderCount,
  money: ({ saleMoney, 消费券, 券售价 }) => cents(saleMoney + 消费券 + 券售价),
  newCardCount: ({ newCardCount }) => newCardCount,
  cardDepositCash: memberFigures.depositCash,
  cardDeposit: memberFigures.depositMoney,
  saleCardOrderCount: ({ memberOrderCount }) => memberOrderCount,
  cardReceiptMoney: ({ memberMoney }) => memberMoney,
  cardSalePrice: memberOrderPrice,
  cardCouponSalePrice: (sales) =>
    average((withCouponPrice(sales) * sales.memberMoney) / (sales.saleMoney || 1), sales.memberOrderCount),
  cardSaleRate: ({ memberMoney, saleMoney }) => fraction(memberMoney, saleMoney),
};

/** Returns only the requested figures. */
const figures = takes(
  ['branchNums', 'dateFrom', 'dateTo', 'lastDateFrom', 'lastDateTo', 'names', 'itemDepartments'],
  ({ body, account }) => {
    if ((body.names as string[]).some((name) => /profit/i.test(name))) checkRight(account, costRight('营业成本'));
    // The last day may end at a time of day, so that today is compared with the same part of another day.
    const sold = (from: string, to: string) =>
      salesIn(billsOf(body.branchNums, daysBetween(from, to)).filter(({ orderTime }) => orderTime <= to));
    const now = sold(body.dateFrom, body.dateTo);
    const earlier = sold(body.lastDateFrom, body.lastDateTo);
    return Object.fromEntries(
      (body.names as string[]).flatMap((name) => {
        const of = FIGURES[name];
        return of ? [[name, of(now)] as const, [`${name}Month`, of(earlier)] as const] : [];
      }),
    );
  },
);

export const homeFigures = area({
  prefix: '/vireon-report/report/center/quorix.vireon.datahomepageanalysis.',
  payload: 'content',
  ownBranches: true,
  calls: {
    'POST all': figures,
    'POST sale': figures,
    'POST cost': figures,
    'POST receive': figures,
    'POST customer': figures,
  },
});

/** The order of the home page's cards for each user. */
export const homeCards = area({
  prefix: '/user-center-v2/quorix.user.customize.config.',
  payload: 'result',
  calls: {
    'POST read': takes(
      ['type'],
      ({ query, account }, { kept }) =>
        kept.get(`customize/${query.type}/${account.userId}`) ?? kept.get(`customize/${query.type}`),
    ),
    'POST save': takes(
      ['type', 'id', 'content'],
      ({ body, account }, world) =>
        void world.kept.set(`customize/${body.type}/${account.userId}`, { ...body, id: body.id ?? world.issue() }),
    ),
    'POST company.sync': takes(
      ['type', 'id', 'content'],
      ({ body }, { kept }) => void kept.set(`customize/${body.type}`, body),
    ),
  },
});

const day = (time: unknown) => dayjs(time as string).format('YYYY-MM-DD');

/** The label of goods that have this many days left. Fresh ones have none. */
const labelOf = (left: number): string =>
  left < 0 ? '过期' : left < 2 ? '预警' : left < 4 ? '催销' : left < 7 ? '临期' : '';

type Dated = Pick<World['lots'][number], 'itemNum' | 'storehouseNum' | 'lotProducingDate'> & { lotAmount?: number };
/** The production dates that users have recorded, besides those of the lots. Their goods count as there. */
const recordedIn = (world: World): Dated[] => keptList(world, 'production dates');
/** Keeps their numbers apart from those of the lots, of which more may arrive. */
const RECORDED = 100_000;

/** The shelf life of each production date at the branches, beginning with the shortest. */
function shelfLives(world: World): Fields[] {
  const { lots, storehouses, goods, clock, kept } = world;
  const now = clock();
  const branches = new Map(storehouses.map(({ storehouseNum, branchNum }) => [storehouseNum, branchNum]));
  const known = new Set<string>();
  const numbered = [lots, recordedIn(world)].flatMap((dated: Dated[], source) =>
    dated.map((each, i) => ({ ...each, itemExpirationId: source * RECORDED + i })),
  );
  /** Storehouses of one branch share a record. */
  const keyOf = ({ storehouseNum, itemNum, lotProducingDate }: Dated) =>
    `${branches.get(storehouseNum)} ${itemNum} ${day(lotProducingDate)}`;
  const inStock = new Set(numbered.filter(({ lotAmount = 1 }) => lotAmount > 0).map(keyOf));
  return numbered
    .flatMap(({ itemExpirationId, ...dated }) => {
      const { itemNum, storehouseNum, lotProducingDate } = dated;
      const branchNum = branches.get(storehouseNum);
      const key = keyOf(dated);
      if (known.has(key)) return [];
      known.add(key);
      const { itemValidPeriod = 0 } = goods.find((each) => each.itemNum === itemNum)!;
      const end = dayjs(lotProducingDate).add(itemValidPeriod, 'day');
      const left = end.diff(now, 'day', true);
      return {
        itemNum,
        branchNum,
        itemExpirationId,
        itemProducingDate: lotProducingDate,
        itemExpirationDate: end.format('YYYY-MM-DD 00:00:00'),
        itemPushsaleDate: end.subtract(2, 'day').format('YYYY-MM-DD 00:00:00'),
        left,
        state: labelOf(Math.floor(left)),
        itemHasInventory: inStock.has(key),
        itemHasInventoryCompare: inStock.has(key),
        memo: '',
        ...(kept.get(`expiration/${itemExpirationId}`) as Fields | undefined),
      };
    })
    .sort((one, other) => one.left - other.left);
}

/** The production dates of a branch that wait, or that were handled. Fresh goods only wait if all are asked for. */
function shelfLivesAt(world: World, query: Record<string, string | undefined>): Fields[] {
  const { branchNums, taskComplete, searchAll, dateFrom = '', dateTo = '' } = query;
  return shelfLives(world).filter(({ branchNum, isDone, date, state }) => {
    if (branchNums && String(branchNum) !== branchNums) return false;
    if (taskComplete === 'true') return isDone && date >= dateFrom && date <= dateTo;
    return !isDone && (state || searchAll === 'true');
  });
}

const setHandled =
  (isDone: boolean) =>
  ({ body }: Incoming, { kept, clock }: World) => {
    for (const { itemExpirationId, itemHasInventory } of body.details) {
      const known = kept.get(`expiration/${itemExpirationId}`) as Fields | undefined;
      const date = isDone ? dayjs(clock()).format('YYYY-MM-DD') : undefined;
      kept.set(`expiration/${itemExpirationId}`, { ...known, itemHasInventory, isDone, date });
    }
  };

/** The shelf life of goods at the branches. */
export const expirations = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'GET itemExpiration/count': takes(
      ['branchNums', 'taskComplete'],
      ({ query }, world) => new Set(shelfLivesAt(world, query).map(({ itemNum }) => itemNum)).size,
    ),
    'GET itemExpiration/find': takes(
      [
        ...['itemKeyword', 'branchNums', 'itemDepartments', 'itemCategorys', 'dateFrom'],
        ...['dateTo', 'softByRestDay=true', 'queryByGradeBarcode=true', 'queryLocation=true'],
        ...['searchAll', 'taskComplete', 'itemExpirationLabels', 'itemLabelNums', ...PAGE],
      ] as const,
      ({ query }, world) => {
        const { itemKeyword = '', itemExpirationLabels, itemDepartments, itemCategorys, itemLabelNums } = query;
        const isAmong = (asked: string | undefined, value = '') => !asked || asked.split(',').includes(value);
        const records = shelfLivesAt(world, query).filter(({ state }) => isAmong(itemExpirationLabels, state));
        const groups = [...new Set(records.map(({ itemNum }) => itemNum))]
          .map((itemNum) => ({
            ...world.goods.find((goods) => goods.itemNum === itemNum)!,
            details: records.filter((record) => record.itemNum === itemNum),
          }))
          .filter(
            (goods) =>
              [goods.itemName, goods.itemCode, goods.itemBarcodes].some((text) => text?.includes(itemKeyword)) &&
              isAmong(itemDepartments, goods.itemDepartment) &&
              isAmong(itemCategorys, goods.itemCategoryName) &&
              (!itemLabelNums || isLabelled(goods, itemLabelNums)),
          );
        return page(groups, query);
      },
    ),
    'POST itemExpiration/handle': takes(['branchNum', 'itemNum', 'details'], setHandled(true)),
    'POST itemExpiration/cancel': takes(['branchNum', 'itemNum', 'details'], setHandled(false)),
    'POST saveItemExpiration': takes(
      ['branchNum', 'itemNum', 'itemProducingDate'],
      ({ body: { branchNum, itemNum, itemProducingDate } }, world) => {
        const { storehouseNum } = world.storehouses.find((place) => place.branchNum === Number(branchNum))!;
        recordedIn(world).push({ itemNum, storehouseNum, lotProducingDate: itemProducingDate });
      },
    ),
    'POST updateItemExpiration': takes(['itemExpirationId', 'memo'], ({ body }, { kept }) => {
      const known = kept.get(`expiration/${body.itemExpirationId}`) as Fields | undefined;
      kept.set(`expiration/${body.itemExpirationId}`, { ...known, memo: body.memo });
    }),
    'GET findPosItemExpiration': takes(['keywords', 'queryByGradeBarcode=true', ...PAGE], ({ query }, { offered }) =>
      page(
        offered().filter(({ itemName, itemBarcode }) => `${itemName}${itemBarcode}`.includes(query.keywords ?? '')),
        query,
      ),
    ),
  },
});
