import type { Dayjs } from 'dayjs';
import { type Account, area, type Incoming, page, Refusal, takes } from '../area';
import type { Fields } from '../documents';
import { periodsOf, type Sales, salesOf, sumOf } from '../seed/sales';
import { tableReport } from '../tableReport';
import type { World } from '../world';

const cents = (money: number): number => Math.round(money * 100) / 100;
/** A part of what members have paid. It isn't rounded to the cent, so that rows add up to their total. */
const paid =
  (factor: number) =>
  ({ memberMoney }: Sales): number =>
    Math.round(memberMoney * factor * 10_000) / 10_000;
const cards =
  (factor: number) =>
  ({ newCardCount }: Sales): number =>
    newCardCount * factor;

const figures = {
  newCardNum: cards(1),
  depositCustNum: cards(2),
  consumeMoney: paid(0.5),
  consumeCapitalMoney: paid(0.4),
  consumePresentMoney: paid(0.1),
  depositCash: paid(0.6),
  onlineCRMDepositCash: paid(0.2),
  depositMoney: paid(0.7),
  onlineCRMDepositMoney: paid(0.25),
  returnCardCount: cards(0),
  changeEleCardCount: cards(3),
  changeDepositMoney: paid(0.01),
  changeConsumeMoney: paid(0.008),
};

/** What members put on their cards and pay with them. */
export const memberAnalysis = tableReport({
  figures,
  goals: Object.keys(figures),
  filters: ['isICCardOnline'],
});

/** The branches that are asked about, by the ids of the user centre. Nobody learns of the members of others. */
export function branchesById({ branches }: World, { branchNums }: Account, ids: readonly number[]) {
  const asked = branches.filter(({ branchUserCenterId }) => ids.includes(branchUserCenterId));
  if (branchNums && asked.some(({ branchNum }) => !branchNums.includes(branchNum)))
    throw new Refusal('您没有该门店的权限', 403, 403);
  return asked;
}

const CARD_QUERY = ['operateChannel', 'dateTimeFrom', 'dateTimeTo', 'branchIds'] as const;
const CARD_PAGE = [...CARD_QUERY, 'cardPrintedNum', 'customerPhone', 'pageNumber', 'pageSize'] as const;

/** The number of a bill of a till holds branch, day, hour and product. */
const billNumber = (branchNum: number, day: Dayjs, time: string): string =>
  `${branchNum}${day.format('YYMMDD')}${time.slice(0, 2)}1001`;

/** Three members a day put money on their cards, or pay with them. Every third does it online. */
const operations =
  (kind: 'deposit' | 'consume') =>
  ({ body, account }: Incoming, world: World): Fields[] => {
    const { days } = periodsOf({ dateFrom: body.dateTimeFrom, dateTo: body.dateTimeTo });
    return branchesById(world, account, body.branchIds)
      .flatMap(({ branchNum, branchName }) =>
        days.flatMap((day) =>
          ['09:12:05', '12:40:31', '18:05:44'].map((time, i) => ({
            operateFid: `${kind === 'deposit' ? 'CD' : 'CC'}${day.format('YYYYMMDD')}${branchNum}${i + 1}`,
            operateDate: `${day.format('YYYY-MM-DD')} ${time}`,
            operateMoney: 100 * (i + 1),
            operateCash: 80 * (i + 1),
            operateChannel: i === 2 ? 'ONLINE' : 'OFFLINE',
            branchName,
            customerPhone: `1380013${String(8000 + branchNum * 10 + i)}`,
            cardPrintedNum: `88${String(branchNum).padStart(4, '0')}${i + 1}`,
            ...(kind === 'deposit'
              ? { depositPaymentTypeName: '微信支付', depositChannelNo: `W${day.format('YYMMDD')}${i}` }
              : { consumeBillNum: `B${day.format('YYMMDD')}${i}`, consumeOrderNo: billNumber(branchNum, day, time) }),
          })),
        ),
      )
      .filter(({ operateChannel }) => !body.operateChannel || operateChannel === body.operateChannel)
      .filter(({ cardPrintedNum }) => !body.cardPrintedNum || cardPrintedNum === body.cardPrintedNum)
      .filter(({ customerPhone }) => !body.customerPhone || customerPhone === body.customerPhone)
      .reverse();
  };

const pageOf = <Row>(rows: Row[], { pageNumber, pageSize }: Fields): Row[] =>
  page(rows, { offset: (pageNumber - 1) * pageSize, limit: pageSize });

const operationPage = (kind: 'deposit' | 'consume') =>
  takes(CARD_PAGE, (incoming, world) => pageOf(operations(kind)(incoming, world), incoming.body));
const operationSum = (kind: 'deposit' | 'consume') =>
  takes(CARD_QUERY, (incoming, world) => ({
    operateMoneySum: operations(kind)(incoming, world).reduce((sum, { operateMoney }) => sum + operateMoney, 0),
  }));

/** What a membership costs. */
const PRICE = 99;

/** Memberships that were bought and given back, and by how much that differs from the period before. */
function purchases(now: Sales, before: Sales, level: unknown) {
  const share = level ? 0.5 : 1;
  const bought = ({ newCardCount }: Sales) => Math.ceil(newCardCount * share);
  const returned = ({ newCardCount }: Sales) => Math.floor((newCardCount * share) / 5);
  return {
    receivedCount: bought(now),
    receivedContrastNum: bought(now) - bought(before),
    receivedAmount: bought(now) * PRICE,
    receivedAmountContrastNum: (bought(now) - bought(before)) * PRICE,
    refundCount: returned(now),
    refundContrastNum: returned(now) - returned(before),
    refundAmount: returned(now) * PRICE,
    refundAmountContrastNum: (returned(now) - returned(before)) * PRICE,
    payments: { 微信支付: bought(now) * 66, 现金: bought(now) * 33 },
  };
}

const PERIODS = { DAY: '日', WEEK: '周', MONTH: '月', CUSTOM: '' };

const purchaseAnalysis = takes(['type', 'start', 'end', 'branchIds', 'levelIds'], ({ body, account }, world) => {
  const { days, earlier } = periodsOf({
    dateFrom: body.start,
    dateTo: body.end,
    dateRange: PERIODS[body.type as keyof typeof PERIODS],
  });
  const shops = branchesById(world, account, body.branchIds);
  const level = body.levelIds?.[0];
  const sold = (branchNums: number[], period: Dayjs[]) =>
    sumOf(branchNums.flatMap((branchNum) => period.map((day) => salesOf(branchNum, day))));
  const all = shops.map(({ branchNum }) => branchNum);
  return {
    ...purchases(sold(all, days), sold(all, earlier), level),
    hourAnalyse: [],
    dateAnalyses: days.map((day, i) => ({
      cutDay: day.format('MM-DD'),
      ...purchases(sold(all, [day]), sold(all, earlier.slice(i, i + 1)), level),
    })),
    branchAnalyses: shops.map(({ branchNum, branchName, branchUserCenterId }) => ({
      branchId: branchUserCenterId,
      branchName,
      ...purchases(sold([branchNum], days), sold([branchNum], earlier), level),
    })),
  };
});

/** The service that knows the members of the shops. */
export const members = area({
  prefix: '/dorvik/api/',
  payload: 'data',
  snake: true,
  calls: {
    'GET v2/level/cache': () => [
      { id: 1, name: '普通会员', needPay: false },
      { id: 2, name: '金卡会员', needPay: true },
      { id: 3, name: '黑卡会员', needPay: true },
    ],
    'POST v2/report/quorix.dorvik.report.purchase.analyse': purchaseAnalysis,
    'POST quorix.crm.business.carddeposit.page': operationPage('deposit'),
    'POST quorix.crm.business.cardconsume.page': operationPage('consume'),
    'POST quorix.crm.business.carddeposit.sum': operationSum('deposit'),
    'POST quorix.crm.business.cardconsume.sum': operationSum('consume'),
    'POST quorix.crm.business.statistic.card.sumbalance': takes(['branchIds'], ({ body, account }, world) => ({
      balanceMoney: cents(branchesById(world, account, body.branchIds).length * 31_234.5),
    })),
    'POST quorix.crm.business.statistic.customer.sumtotal': takes(['branchIds'], ({ body, account }, world) => ({
      customerCount: branchesById(world, account, body.branchIds).length * 812,
    })),
  },
});
