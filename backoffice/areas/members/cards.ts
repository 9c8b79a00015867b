import { type Handler, type Incoming, takes } from '../../area';
import type { Fields } from '../../documents';
import { periodsOf } from '../../seed/sales';
import type { World } from '../../world';
import { billNumber, branchesById, memberPage } from './asked';

const CARD_QUERY = ['operateChannel', 'dateTimeFrom', 'dateTimeTo', 'branchIds'] as const;
const CARD_PAGE = [...CARD_QUERY, 'cardPrintedNum', 'customerPhone', 'pageNumber', 'pageSize'] as const;

/** Three members a day deposit money on their cards or pay with them, every third online. */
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
      .filter(({ operateDate }) => operateDate <= world.time())
      .filter(({ operateChannel }) => !body.operateChannel || operateChannel === body.operateChannel)
      .filter(({ cardPrintedNum }) => !body.cardPrintedNum || cardPrintedNum === body.cardPrintedNum)
      .filter(({ customerPhone }) => !body.customerPhone || customerPhone === body.customerPhone)
      .reverse();
  };

const operationPage = (kind: 'deposit' | 'consume') =>
  takes(CARD_PAGE, (incoming, world) => memberPage(operations(kind)(incoming, world), incoming.body));
const operationSum = (kind: 'deposit' | 'consume') =>
  takes(CARD_QUERY, (incoming, world) => ({
    operateMoneySum: operations(kind)(incoming, world).reduce((sum, { operateMoney }) => sum + operateMoney, 0),
  }));

const WALLET_PAGE = ['branchIds', 'start', 'end', 'pageSize', 'pageNumber'] as const;

/** Deposits to the change wallets of members, and payments from them. One member has no phone number. */
const walletFlows = ({ body, account }: Incoming, world: World): Fields[] => {
  const { days } = periodsOf({ dateFrom: body.start, dateTo: body.end });
  return branchesById(world, account, body.branchIds).flatMap(({ branchNum, branchName, branchUserCenterId }) =>
    days.flatMap((day) =>
      ['09:12:05', '12:40:31', '18:05:44'].map((time, i) => ({
        branchId: branchUserCenterId,
        branchName,
        phone: i === 2 ? null : `1380013${8000 + branchNum * 10 + i}`,
        createdAt: `${day.format('YYYY-MM-DD')} ${time}`,
        billNum: billNumber(branchNum, day, time),
        type: i === 1 ? 'DECREASE' : 'INCREASE',
        money: (i + 1) / 4,
      })),
    ),
  );
};

const walletTotals = (flows: readonly Fields[]): Fields[] =>
  [...new Set(flows.map(({ branchId }) => branchId))].map((branchId) => {
    const own = flows.filter((flow) => flow.branchId === branchId);
    const moved = (type: string) => own.reduce((sum, flow) => sum + (flow.type === type ? flow.money : 0), 0);
    const [increaseMoney, decreaseMoney] = [moved('INCREASE'), moved('DECREASE')];
    const subtractMoney = increaseMoney - decreaseMoney;
    const { branchName } = own[0]!;
    return { branchId, branchName, increaseMoney, decreaseMoney, subtractMoney, balanceMoney: subtractMoney + 86.5 };
  });

/** Money on member cards, and in their change wallets. */
export const cardCalls: Record<string, Handler> = {
  'POST quorix.crm.business.carddeposit.page': operationPage('deposit'),
  'POST quorix.crm.business.cardconsume.page': operationPage('consume'),
  'POST quorix.crm.business.carddeposit.sum': operationSum('deposit'),
  'POST quorix.crm.business.cardconsume.sum': operationSum('consume'),
  'POST quorix.crm.business.report.coinwalletdetailbranch.page': takes(WALLET_PAGE, (incoming, world) => ({
    content: memberPage(walletTotals(walletFlows(incoming, world)), incoming.body),
  })),
  'POST quorix.crm.business.coinwalletdetail.page': takes(
    [...WALLET_PAGE, { orders: ['property', 'direction'] }],
    (incoming, world) => ({ content: memberPage(walletFlows(incoming, world).reverse(), incoming.body) }),
  ),
};
