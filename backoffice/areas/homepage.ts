import dayjs, { type Dayjs } from 'dayjs';
import { average, cents } from '../amounts';
import { area, checkRight, type Incoming, PAGE, page, takes } from '../area';
import type { Fields } from '../documents';
import { paidIn, withCouponPrice, withCouponValue } from '../salesFigures';
import { between, minutesAt, type Sales, salesOf, salesTotal } from '../seed/sales';
import type { World } from '../world';
import { memberFigures } from './members/analysis';

const share = (part: number, whole: number): number => (whole ? Math.round((part / whole) * 10_000) / 10_000 : 0);

/** How the figures of the home page are calculated from sales. */
const FIGURES: Record<string, (sales: Sales) => number> = {
  saleMoney: ({ saleMoney }) => saleMoney,
  saleProfit: ({ saleProfit }) => saleProfit,
  saleCouponMoney: (sales) => cents(withCouponPrice(sales)),
  saleReceiptMoney: (sales) => cents(withCouponValue(sales)),
  saleCouponProfit: ({ saleProfit }) => cents(saleProfit * 1.02),
  saleProfitRate: ({ saleProfit, saleMoney }) => share(saleProfit, saleMoney),
  saleCouponProfitRate: (sales) => share(sales.saleProfit * 1.02, withCouponPrice(sales)),
  saleAvgPrice: ({ saleMoney, saleOrderCount }) => cents(saleMoney / (saleOrderCount || 1)),
  couponSalePrice: (sales) => average(withCouponPrice(sales), sales.saleOrderCount),
  saleOrderCount: ({ saleOrderCount }) => saleOrderCount,
  money: (sales) => paidIn(sales).saleMoney,
  newCardCount: ({ newCardCount }) => newCardCount,
  cardDepositCash: memberFigures.depositCash,
  cardDeposit: memberFigures.depositMoney,
  saleCardOrderCount: ({ memberOrderCount }) => memberOrderCount,
  cardReceiptMoney: ({ memberMoney }) => memberMoney,
  cardSalePrice: ({ memberMoney, memberOrderCount }) => average(memberMoney, memberOrderCount),
  cardCouponSalePrice: ({ memberMoney, memberOrderCount }) =>
    average(withCouponPrice({ saleMoney: memberMoney }), memberOrderCount),
  cardSaleRate: ({ memberMoney, saleMoney }) => share(memberMoney, saleMoney),
};

function daysBetween(from: string, to: string): Dayjs[] {
  const first = dayjs(from).startOf('day');
  return Array.from({ length: dayjs(to).diff(first, 'day') + 1 }, (_, i) => first.add(i, 'day'));
}

/** The sales of a branch from a day to a moment, so that two periods compare at any time. */
function soldUntil(branchNum: number, from: string, to: string): Sales[] {
  const days = daysBetween(from, to);
  const last = days.pop()!;
  return [
    ...days.map((day) => salesOf(branchNum, day)),
    between(salesOf(branchNum, last), 0, minutesAt(dayjs(to)), last),
  ];
}

/** Returns only the requested figures. */
const figures = takes(
  ['branchNums', 'dateFrom', 'dateTo', 'lastDateFrom', 'lastDateTo', 'names', 'itemDepartments'],
  ({ body, account }) => {
    if ((body.names as string[]).some((name) => /profit/i.test(name))) checkRight(account, '数据字典/营业成本/查询');
    const sold = (from: string, to: string) =>
      salesTotal((body.branchNums as number[]).flatMap((num) => soldUntil(num, from, to)));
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

const FRESH = 5 * 24 * 3600 * 1000;
const day = (time: string) => dayjs(time).format('YYYY-MM-DD');

/** Lots that have expired or will soon. */
const shelfLives = ({ lots, storehouses, clock, kept }: World): Fields[] => {
  const branches = new Map(storehouses.map(({ storehouseNum, branchNum }) => [storehouseNum, branchNum]));
  const known = new Set<string>();
  return lots.flatMap((lot, index) => {
    // Storehouses of one branch share a record.
    const key = `${branches.get(lot.storehouseNum)} ${lot.itemNum} ${lot.lotProducingDate}`;
    if (known.has(key)) return [];
    known.add(key);
    const age = clock() - dayjs(lot.lotProducingDate).valueOf();
    if (age <= FRESH) return [];
    const end = dayjs(lot.lotProducingDate).add(12, 'day');
    const left = end.diff(clock(), 'day');
    const handled = kept.get(`expiration/${index}`) as Fields | undefined;
    return {
      itemNum: lot.itemNum,
      storehouseNum: lot.storehouseNum,
      itemExpirationId: index,
      itemProducingDate: lot.lotProducingDate,
      itemExpirationDate: end.format('YYYY-MM-DD 00:00:00'),
      itemPushsaleDate: end.subtract(2, 'day').format('YYYY-MM-DD 00:00:00'),
      state: left < 0 ? '过期' : left < 2 ? '预警' : left < 4 ? '催销' : '临期',
      itemHasInventory: true,
      itemHasInventoryCompare: true,
      memo: '',
      ...handled,
    };
  });
};

/** The lots of a branch that are done or still wait. */
function shelfLivesAt(world: World, { branchNums, taskComplete }: Record<string, string | undefined>): Fields[] {
  const places = world.storehouses.filter(({ branchNum }) => !branchNums || String(branchNum) === branchNums);
  return shelfLives(world).filter(
    ({ isDone, storehouseNum }) =>
      !!isDone === (taskComplete === 'true') && places.some((place) => place.storehouseNum === storehouseNum),
  );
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
        'itemKeyword',
        'branchNums',
        'itemDepartments',
        'itemCategorys',
        'dateFrom',
        'dateTo',
        'softByRestDay',
        'queryByGradeBarcode',
        'queryLocation',
        'searchAll',
        'taskComplete',
        'itemExpirationLabels',
        'itemLabelNums',
        ...PAGE,
      ],
      ({ query }, world) => {
        const labels = query.itemExpirationLabels?.split(',');
        const records = shelfLivesAt(world, query).filter(({ state }) => !labels || labels.includes(state));
        const groups = world.goods
          .filter(
            ({ itemName, itemCode }) => !query.itemKeyword || `${itemName}${itemCode}`.includes(query.itemKeyword),
          )
          .map((goods) => ({ ...goods, details: records.filter(({ itemNum }) => itemNum === goods.itemNum) }))
          .filter(({ details }) => details.length);
        return page(groups, { offset: Number(query.offset), limit: Number(query.limit) });
      },
    ),
    'POST itemExpiration/handle': takes(['branchNum', 'itemNum', 'details'], setHandled(true)),
    'POST itemExpiration/cancel': takes(['branchNum', 'itemNum', 'details'], setHandled(false)),
    'POST saveItemExpiration': takes(
      ['branchNum', 'itemNum', 'itemProducingDate'],
      ({ body }, { lots, storehouses }) => {
        const { storehouseNum } = storehouses.find(({ branchNum }) => branchNum === Number(body.branchNum))!;
        const known = lots.find(({ itemNum }) => itemNum === body.itemNum) ?? lots[0]!;
        lots.push({
          ...known,
          itemNum: body.itemNum,
          storehouseNum,
          lotNumber: day(body.itemProducingDate),
          lotProducingDate: body.itemProducingDate,
        });
      },
    ),
    'POST updateItemExpiration': takes(['itemExpirationId', 'memo'], ({ body }, { kept }) => {
      const known = kept.get(`expiration/${body.itemExpirationId}`) as Fields | undefined;
      kept.set(`expiration/${body.itemExpirationId}`, { ...known, memo: body.memo });
    }),
    'GET findPosItemExpiration': takes(['keywords', 'queryByGradeBarcode', ...PAGE], ({ query }, { goods }) =>
      page(
        goods.filter(({ itemName, itemBarcode }) => `${itemName}${itemBarcode}`.includes(query.keywords ?? '')),
        { offset: Number(query.offset), limit: Number(query.limit) },
      ),
    ),
  },
});
