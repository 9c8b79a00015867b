import dayjs, { type Dayjs } from 'dayjs';
import { cents } from '../../amounts';
import { type Handler, type Incoming, numberedPage, takes } from '../../area';
import { stamp } from '../../clock';
import type { Fields } from '../../documents';
import { daysBetween } from '../../periods';
import { salesOf } from '../../sales';
import { billsOf, billsOn } from '../../seed/bills';
import type { World } from '../../world';
import { branchesById, memberPhone } from './asked';
import { DEPOSITS, memberFigures } from './money';

const numbersOf = (...asked: Parameters<typeof branchesById>): number[] =>
  branchesById(...asked).map(({ branchNum }) => branchNum);

const CARD_QUERY = ['operateChannel', 'dateTimeFrom', 'dateTimeTo', 'branchIds'] as const;
const CARD_PAGE = [...CARD_QUERY, 'cardPrintedNum', 'customerPhone', 'pageNumber', 'pageSize'] as const;

const cardOf = (branchNum: number, member = 0): Fields => ({
  customerPhone: memberPhone(branchNum, member),
  cardPrintedNum: `88${String(branchNum).padStart(4, '0')}${String(member).padStart(3, '0')}`,
});

/** What a new member puts on the card, and what two others have added to theirs a few minutes earlier. */
const depositsOn = (branchNum: number, day: Dayjs): Fields[] =>
  billsOn(branchNum, day)
    .filter(({ isNewMember }) => isNewMember)
    .flatMap(({ orderNo, orderTime, hour, member = 0 }) =>
      DEPOSITS.map(({ way, channel, cash, money }, i) => ({
        operateFid: `CD${orderNo}${i + 1}`,
        operateDate: hour ? stamp(dayjs(orderTime).valueOf() - i * 7 * 61_000) : orderTime,
        operateMoney: money,
        operateCash: cash,
        operateChannel: channel,
        depositPaymentTypeName: way,
        ...(way !== '现金' && { depositChannelNo: `W${orderNo}${i + 1}` }),
        ...cardOf(branchNum, (member + i * 337) % 1000),
      })),
    );

/** The bills that were paid with cards. Money for returned goods goes back to the card. */
const consumptionsOn = (branchNum: number, day: Dayjs): Fields[] =>
  billsOn(branchNum, day).flatMap(({ orderNo, orderTime, channel, member, payments }) =>
    payments
      .filter(({ way }) => way === '储值卡')
      .map(({ money }) => ({
        operateFid: `CC${orderNo}`,
        operateDate: orderTime,
        operateMoney: money,
        operateCash: cents(money * 0.8),
        operateChannel: channel === 'SHOP' ? 'OFFLINE' : 'ONLINE',
        consumeBillNum: orderNo,
        consumeOrderNo: orderNo,
        ...cardOf(branchNum, member),
      })),
  );

const KINDS = { deposit: depositsOn, consume: consumptionsOn };
type Kind = keyof typeof KINDS;

/** Deposits to cards or payments with them, the newest first. */
const operations = (kind: Kind, { body, account }: Incoming, world: World): Fields[] => {
  const days = daysBetween(body.dateTimeFrom, body.dateTimeTo);
  return branchesById(world, account, body.branchIds)
    .flatMap(({ branchNum, branchName }) =>
      days.flatMap((day) => KINDS[kind](branchNum, day).map((operation): Fields => ({ ...operation, branchName }))),
    )
    .filter(({ operateChannel }) => !body.operateChannel || operateChannel === body.operateChannel)
    .filter(({ cardPrintedNum }) => !body.cardPrintedNum || cardPrintedNum === body.cardPrintedNum)
    .filter(({ customerPhone }) => !body.customerPhone || customerPhone === body.customerPhone)
    .sort((one, other) => (one.operateDate < other.operateDate ? 1 : -1));
};

const operationPage = (kind: Kind) =>
  takes(CARD_PAGE, (incoming, world) => numberedPage(operations(kind, incoming, world), incoming.body));
const operationSum = (kind: Kind) =>
  takes(CARD_QUERY, (incoming, world) => ({
    operateMoneySum: cents(operations(kind, incoming, world).reduce((sum, { operateMoney }) => sum + operateMoney, 0)),
  }));

/** What members have had on their cards and in their change wallets since a year ago, and how many there are. */
export function balancesOf(branchNums: readonly number[], { clock }: World) {
  const today = dayjs(clock());
  const sales = salesOf(branchNums, daysBetween(today.subtract(364, 'day'), today));
  return {
    cards: cents(memberFigures.depositMoney(sales) - sales.储值卡),
    wallets: cents(sales.changeLeft - sales.changeTaken),
    members: sales.newCardCount,
  };
}

const WALLET_PAGE = ['branchIds', 'start', 'end', 'pageSize', 'pageNumber'] as const;

/** The small change that members leave at the till, and payments from it. Some members have no phone number. */
const walletFlows = ({ body, account }: Incoming, world: World): Fields[] => {
  const days = daysBetween(body.start, body.end);
  return branchesById(world, account, body.branchIds).flatMap(({ branchNum, branchName, branchUserCenterId }) =>
    billsOf([branchNum], days)
      .filter(({ change }) => change)
      .map(({ orderNo, orderTime, member = 0, change }) => ({
        branchId: branchUserCenterId,
        branchNum,
        branchName,
        phone: member % 9 === 8 ? null : memberPhone(branchNum, member),
        createdAt: orderTime,
        billNum: orderNo,
        type: change > 0 ? 'INCREASE' : 'DECREASE',
        money: Math.abs(change),
      })),
  );
};

const walletTotals = (flows: readonly Fields[], world: World): Fields[] =>
  [...new Set(flows.map(({ branchId }) => branchId))].map((branchId) => {
    const own = flows.filter((flow) => flow.branchId === branchId);
    const moved = (type: string) => cents(own.reduce((sum, flow) => sum + (flow.type === type ? flow.money : 0), 0));
    const [increaseMoney, decreaseMoney] = [moved('INCREASE'), moved('DECREASE')];
    const { branchNum, branchName } = own[0]!;
    return {
      branchId,
      branchName,
      increaseMoney,
      decreaseMoney,
      subtractMoney: cents(increaseMoney - decreaseMoney),
      balanceMoney: balancesOf([branchNum], world).wallets,
    };
  });

/** Money on member cards, and in their change wallets. */
export const cardCalls: Record<string, Handler> = {
  'POST quorix.crm.business.carddeposit.page': operationPage('deposit'),
  'POST quorix.crm.business.cardconsume.page': operationPage('consume'),
  'POST quorix.crm.business.carddeposit.sum': operationSum('deposit'),
  'POST quorix.crm.business.cardconsume.sum': operationSum('consume'),
  'POST quorix.crm.business.report.coinwalletdetailbranch.page': takes(WALLET_PAGE, (incoming, world) => ({
    content: numberedPage(walletTotals(walletFlows(incoming, world), world), incoming.body),
  })),
  'POST quorix.crm.business.coinwalletdetail.page': takes(
    [...WALLET_PAGE, { orders: ['property', 'direction'] }],
    (incoming, world) => ({
      content: numberedPage(
        walletFlows(incoming, world)
          .sort((one, other) => (one.createdAt < other.createdAt ? 1 : -1))
          .map(({ branchNum: _, ...flow }) => flow),
        incoming.body,
      ),
    }),
  ),
  'POST quorix.crm.business.statistic.card.sumbalance': takes(['branchIds'], ({ body, account }, world) => ({
    balanceMoney: balancesOf(numbersOf(world, account, body.branchIds), world).cards,
  })),
  'POST quorix.crm.business.statistic.customer.sumtotal': takes(['branchIds'], ({ body, account }, world) => ({
    customerCount: balancesOf(numbersOf(world, account, body.branchIds), world).members,
  })),
};
