import dayjs, { type Dayjs } from 'dayjs';
import { area, takes } from '../area';
import { type Sales, salesOf, sumOf } from '../seed/sales';

const share = (part: number, whole: number): number => (whole ? Math.round((part / whole) * 10_000) / 10_000 : 0);
const cents = (money: number): number => Math.round(money * 100) / 100;

/** How each figure of the home page follows from what was sold. One sale in twenty is paid with a coupon. */
const FIGURES: Record<string, (sales: Sales) => number> = {
  saleMoney: ({ saleMoney }) => saleMoney,
  saleProfit: ({ saleProfit }) => saleProfit,
  saleCouponMoney: ({ saleMoney }) => cents(saleMoney * 1.05),
  saleReceiptMoney: ({ saleMoney }) => cents(saleMoney * 0.05),
  saleCouponProfit: ({ saleProfit }) => cents(saleProfit * 1.02),
  saleProfitRate: ({ saleProfit, saleMoney }) => share(saleProfit, saleMoney),
  saleCouponProfitRate: ({ saleProfit, saleMoney }) => share(saleProfit * 1.02, saleMoney * 1.05),
  saleAvgPrice: ({ saleMoney, saleOrderCount }) => cents(saleMoney / (saleOrderCount || 1)),
  couponSalePrice: ({ saleMoney, saleOrderCount }) => cents((saleMoney * 1.05) / (saleOrderCount || 1)),
  saleOrderCount: ({ saleOrderCount }) => saleOrderCount,
  money: ({ saleMoney }) => cents(saleMoney * 0.98),
  newCardCount: ({ newCardCount }) => newCardCount,
  cardDepositCash: ({ newCardCount }) => newCardCount * 200,
  cardDeposit: ({ newCardCount }) => newCardCount * 220,
  saleCardOrderCount: ({ saleOrderCount }) => Math.round(saleOrderCount * 0.4),
  cardReceiptMoney: ({ saleMoney }) => cents(saleMoney * 0.45),
  cardSalePrice: ({ saleMoney, saleOrderCount }) => cents((saleMoney * 0.45) / (saleOrderCount * 0.4 || 1)),
  cardCouponSalePrice: ({ saleMoney, saleOrderCount }) => cents((saleMoney * 0.47) / (saleOrderCount * 0.4 || 1)),
  cardSaleRate: () => 0.45,
};

function daysBetween(from: string, to: string): Dayjs[] {
  const first = dayjs(from).startOf('day');
  return Array.from({ length: dayjs(to).diff(first, 'day') + 1 }, (_, i) => first.add(i, 'day'));
}

/** Only the figures that were asked for. */
const figures = takes(
  ['branchNums', 'dateFrom', 'dateTo', 'lastDateFrom', 'lastDateTo', 'names', 'itemDepartments'],
  ({ body }) => {
    const sold = (from: string, to: string) =>
      sumOf((body.branchNums as number[]).flatMap((num) => daysBetween(from, to).map((day) => salesOf(num, day))));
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

/** In which order each user sees the cards of the home page. */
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

/** Lots that someone should look at before they go off. */
export const expirations = area({
  prefix: '/vireon-center/v2/basic/itemExpiration/',
  payload: 'content',
  calls: {
    'GET count': takes(
      ['branchNums', 'taskComplete'],
      (_, { lots, clock }) =>
        lots.filter(({ lotProducingDate }) => clock() - dayjs(lotProducingDate).valueOf() > FRESH).length,
    ),
  },
});
