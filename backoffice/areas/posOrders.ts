import dayjs from 'dayjs';
import { cents } from '../amounts';
import { type Account, area, checkBranch, page, Refusal, takes } from '../area';
import type { Fields } from '../documents';
import { goods, type SeedGoods } from '../seed/goods';
import { seeded } from '../seed/random';
import { COUPONS, partOf, periodsOf, pieceOf, salesOf } from '../seed/sales';
import { partOfGoods } from '../shares';
import { soldAt } from '../tableReport';
import { billsOn, cashierOf, type TillBill } from '../tillBills';

const priceOf = ({ itemBranchSalePrice = 0 }: SeedGoods): number => itemBranchSalePrice;

/** Returns the weight or the pieces that cost about this much. */
const amountFor = (item: SeedGoods, money: number): number =>
  item.itemWeightFlag
    ? Math.round((money / priceOf(item)) * 1000) / 1000
    : Math.max(1, Math.round(money / priceOf(item)));

const lineOf = (item: SeedGoods, orderDetailMoney: number, isReturn = false): Fields => ({
  orderDetailItem: `${item.itemName}${isReturn ? '【退】' : ''}`,
  orderDetailPrice: priceOf(item),
  orderDetailAmount: amountFor(item, orderDetailMoney),
  orderDetailMoney,
  posVariantDto: { itemNum: item.itemNum, itemUnit: item.itemUnit },
});

/** What tills sell. Later changes of goods and prices leave earlier bills as they are. */
const sold = goods.filter((item) => item.itemType === 1 && !item.itemSaleCeaseFlag && priceOf(item));
const inPieces = sold.filter(({ itemWeightFlag }) => !itemWeightFlag);
/** Only the price of something cheap times grams can be any amount. */
const cheap = sold.filter((item) => item.itemWeightFlag && priceOf(item) <= 10);

/** The most pieces on a bill. */
const PIECES = 9;

/** Returns goods for the money of a bill: single pieces, and for the rest something that is weighed. */
function linesOf({ orderNo, orderPayMoney, isReturn }: TillBill): Fields[] {
  const random = seeded(Number(orderNo.slice(4)));
  random.next();
  let rest = orderPayMoney;
  const pieces = Array.from({ length: PIECES }).flatMap(() => {
    const item = random.pick(inPieces);
    if (priceOf(item) > rest - 1) return [];
    rest = cents(rest - priceOf(item));
    return lineOf(item, priceOf(item), isReturn);
  });
  return [...pieces, lineOf(random.pick(cheap), rest, isReturn)];
}

/** Returns the name of what was weighed for a bill. */
export const weighedFor = (bill: TillBill): string => {
  const { posVariantDto } = linesOf(bill).at(-1)!;
  const { itemName, itemSpec = '' } = goods.find(({ itemNum }) => itemNum === posVariantDto.itemNum)!;
  return itemName.replace(itemSpec, '');
};

const paymentsOf = ({ paid }: TillBill): Fields[] =>
  Object.entries(paid).map(([paymentPayBy, paymentPaid]) => {
    const paymentReceive = Math.ceil(paymentPaid / 10) * 10;
    return {
      paymentPayBy,
      paymentPaid,
      ...(paymentPayBy === '现金' && { paymentReceive, paymentChange: cents(paymentReceive - paymentPaid) }),
    };
  });

const whole = (bill: TillBill): Fields => ({
  orderNo: bill.orderNo,
  orderTime: bill.orderTime,
  orderPayMoney: bill.orderPayMoney,
  state: bill.state,
  orderMachine: bill.orderMachine,
  branch: { branchNum: bill.branchNum },
  payments: paymentsOf(bill),
  orderDetails: linesOf(bill),
});

/** Returns the bill with a number that contains day and shop. */
function closedBill(orderNo: string): TillBill | undefined {
  const [, day, branch] = /^(\d{8})(\d+)\d{4}$/.exec(orderNo) ?? [];
  return day ? billsOn(Number(branch), dayjs(day)).find((bill) => bill.orderNo === orderNo) : undefined;
}

/** Returns the bill of a sale in a report, whose number contains branch, day, hour and product. */
function reportedBill(orderNo: string): Fields | undefined {
  const [, branch, date, hour, itemNum] = /^(\d+)(\d{6})(\d\d)(\d{4})$/.exec(orderNo) ?? [];
  const item = goods.find((each) => each.itemNum === Number(itemNum));
  const day = dayjs(`20${date}`);
  const times = soldAt(day);
  const place = times.findIndex((time) => time.slice(11, 13) === hour);
  if (!item || place < 0) return undefined;
  const branchNum = Number(branch);
  const part = pieceOf(partOfGoods(item.itemNum), place, times.length);
  const orderPayMoney = partOf(salesOf(branchNum, day), ...part).saleMoney;
  return {
    orderNo,
    orderTime: times[place],
    orderPayMoney,
    state: 'FINISHED',
    orderMachine: '1号收银台',
    branch: { branchNum },
    payments: [{ paymentPayBy: '微信', paymentPaid: orderPayMoney }],
    orderDetails: [lineOf(item, orderPayMoney)],
  };
}

function found(account: Account, orderNo: string): Fields {
  const closed = closedBill(orderNo);
  const bill = closed ? whole(closed) : reportedBill(orderNo);
  if (!bill) throw new Refusal('账单不存在');
  checkBranch(account, bill.branch.branchNum);
  return bill;
}

const sumOf = (bills: TillBill[]): number => cents(bills.reduce((sum, { orderPayMoney }) => sum + orderPayMoney, 0));

/** What all bills are: sales at the counter, made at tills of one type. */
const KINDS = { posMachineTypes: 'TARVEN', orderSaleChannels: 'OFFLINE', orderSaleTypes: 'SALE' };

/** The sales of the tills, bill by bill. */
export const posOrders = area({
  prefix: '/vireon-retail/quorix.retail.business.posorder.',
  payload: 'result',
  snake: true,
  calls: {
    'POST page': takes(
      [
        'branchNums',
        'dates',
        'pageSize',
        'pageNumber',
        'keywords',
        'saleType',
        'state',
        'orderSource',
        'paymentType',
        'paymentMoney',
        'orderOperators',
        'orderSoldBys',
        'posMachineTypes',
        'orderSaleChannels',
        'orderSaleTypes',
        { orders: ['direction', 'property'] },
      ],
      ({ body, account }) => {
        const { branchNums, dates, pageSize, pageNumber, keywords, paymentMoney, paymentType, orders } = body;
        const { saleType, state, orderSource, orderOperators = [], orderSoldBys = [] } = body;
        checkBranch(account, ...branchNums);
        const isKind = Object.entries(KINDS).every(
          ([name, kind]) =>
            !body[name as keyof typeof KINDS]?.length || body[name as keyof typeof KINDS].includes(kind),
        );
        const { days } = periodsOf({ dateFrom: dates[0], dateTo: dates[1] });
        const bills = (branchNums as number[])
          .flatMap((branchNum) => days.flatMap((day) => billsOn(branchNum, day)))
          .filter((bill) => bill.orderNo.includes(keywords) && (!state || bill.state === state))
          .filter(({ isReturn }) => !saleType || isReturn === (saleType === 'RETURN'))
          .filter(() => isKind && orderSource !== 'ONLINE')
          .filter(({ paid }) => !paymentType || paymentType in paid)
          .filter(({ orderPayMoney: paid }) => !paymentMoney || (paid >= paymentMoney[0] && paid <= paymentMoney[1]))
          .filter((bill) =>
            [orderOperators, orderSoldBys].every((names) => !names.length || names.includes(cashierOf(bill))),
          );
        if (orders[0].direction === 'DESC') bills.reverse();
        const counted = bills.filter((bill) => bill.state === 'FINISHED');
        const [returned, sold] = [true, false].map((wanted) => counted.filter(({ isReturn }) => isReturn === wanted));
        return {
          content: page(bills, { offset: (pageNumber - 1) * pageSize, limit: pageSize }).map(
            ({ orderNo, orderPayMoney, orderTime, state: now }) => ({ orderNo, orderPayMoney, orderTime, state: now }),
          ),
          summary: {
            receiveMoneySum: cents(sumOf(sold!) - sumOf(returned!)),
            saleMoneySum: sumOf(sold!),
            saleCountSum: sold!.length,
            returnMoneySum: sumOf(returned!),
            returnCountSum: returned!.length,
            orderCouponTotalMoneySum: cents((sumOf(sold!) - sumOf(returned!)) * COUPONS.消费券),
          },
        };
      },
    ),
    'GET read': takes(['orderNo'], ({ query, account }) => found(account, query.orderNo!)),
  },
});

const RETURNED = 4;

/** The same bills in the form of head office. */
export const centerBills = area({
  prefix: '/vireon-center/v2/pos/posOrder/',
  payload: 'content',
  calls: {
    'GET :no': ({ params, account }) => {
      const { orderDetails } = found(account, params.no!);
      const posOrderDetails = orderDetails.map(({ posVariantDto, ...line }: Fields) => ({
        ...line,
        itemNum: posVariantDto.itemNum,
        orderDetailOnlineUnit: posVariantDto.itemUnit,
        orderDetailStateCode: line.orderDetailItem.endsWith('【退】') ? RETURNED : 1,
      }));
      return { orderNo: params.no, posOrderDetails };
    },
  },
});
