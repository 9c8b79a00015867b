import dayjs from 'dayjs';
import { cents } from '../amounts';
import { type Account, area, checkBranch, numberedPage, Refusal, takes } from '../area';
import { type Bill, type BillLine, cashierOf, isCoupon, type Payment, tillOf } from '../bill';
import type { Fields } from '../documents';
import { daysBetween } from '../periods';
import { salesIn } from '../sales';
import { managersDiscount } from '../salesFigures';
import { allBillsOn } from '../seed/bills';

const lineOf = ({ item, grade, price, amount, money }: BillLine): Fields => ({
  orderDetailItem: `${grade?.itemGradeName ?? item.itemName}${amount < 0 ? '【退】' : ''}`,
  orderDetailPrice: price,
  orderDetailAmount: Math.abs(amount),
  orderDetailMoney: Math.abs(money),
  posVariantDto: { itemNum: item.itemNum, itemUnit: item.itemUnit },
});

const paymentOf = ({ way, money }: Payment): Fields => {
  const paymentPaid = Math.abs(money);
  const paymentReceive = Math.ceil(paymentPaid / 10) * 10;
  return {
    paymentPayBy: way,
    paymentPaid,
    ...(way === '现金' && { paymentReceive, paymentChange: cents(paymentReceive - paymentPaid) }),
  };
};

const headOf = ({ orderNo, orderTime, money, state }: Bill): Fields => ({
  orderNo,
  orderTime,
  orderPayMoney: Math.abs(money),
  state,
});

/** Returns the bill with a number that contains day and shop. */
function found(account: Account, orderNo: string): Bill {
  const [, day, branch] = /^(\d{8})(\d+)\d{4}$/.exec(orderNo) ?? [];
  const bill = day && allBillsOn(Number(branch), dayjs(day)).find((each) => each.orderNo === orderNo);
  if (!bill) throw new Refusal('账单不存在');
  checkBranch(account, bill.branchNum);
  return bill;
}

/** Where bills come from, as their filters name it. */
const KINDS = {
  SHOP: { orderSource: 'OFFLINE', posMachineTypes: 'TARVEN', orderSaleChannels: 'OFFLINE', orderSaleTypes: 'SALE' },
  MALL: { orderSource: 'ONLINE', orderSaleChannels: 'ONLINE_ZORVANE_V2', orderSaleTypes: 'ZORVANE' },
  PLATFORM: { orderSource: 'ONLINE', orderSaleChannels: 'ONLINE_OMS', orderSaleTypes: 'MT_TAKEOUT' },
};

/** The sales of the tills, bill by bill. */
export const posOrders = area({
  prefix: '/vireon-retail/quorix.retail.business.posorder.',
  payload: 'result',
  snake: true,
  calls: {
    'POST page': takes(
      [
        ...['branchNums', 'dates', 'pageSize', 'pageNumber', 'keywords', 'saleType'],
        ...['state', 'orderSource', 'paymentType', 'paymentMoney', 'orderOperators'],
        ...['orderSoldBys', 'posMachineTypes', 'orderSaleChannels', 'orderSaleTypes'],
        { orders: ['direction', 'property'] },
      ] as const,
      ({ body, account }) => {
        const { branchNums, dates, keywords, paymentMoney, paymentType, orders } = body;
        const { saleType, state, orderOperators = [], orderSoldBys = [] } = body;
        checkBranch(account, ...branchNums);
        const kinds = ['orderSource', 'posMachineTypes', 'orderSaleChannels', 'orderSaleTypes'] as const;
        const isAsked = (kind: Partial<Record<string, string>>) =>
          kinds.every((name) => !body[name]?.length || [body[name]].flat().includes(kind[name]));
        const days = daysBetween(dates[0], dates[1]);
        const bills = (branchNums as number[])
          .flatMap((branchNum) => days.flatMap((day) => allBillsOn(branchNum, day)))
          .filter((bill) => bill.orderNo.includes(keywords) && (!state || bill.state === state))
          .filter(({ isReturn }) => !saleType || isReturn === (saleType === 'RETURN'))
          .filter(({ channel }) => isAsked(KINDS[channel]))
          .filter(({ payments }) => !paymentType || payments.some(({ way }) => way === paymentType))
          .filter(
            ({ money }) => !paymentMoney || (Math.abs(money) >= paymentMoney[0] && Math.abs(money) <= paymentMoney[1]),
          )
          .filter((bill) =>
            [orderOperators, orderSoldBys].every((names) => !names.length || names.includes(cashierOf(bill))),
          );
        if (orders[0].direction === 'DESC') bills.reverse();
        const counted = bills.filter((bill) => bill.state === 'FINISHED');
        const returned = counted.filter(({ isReturn }) => isReturn);
        const sold = counted.filter(({ isReturn }) => !isReturn);
        const all = salesIn(counted);
        return {
          content: numberedPage(bills, body).map(headOf),
          summary: {
            receiveMoneySum: all.saleMoney,
            saleMoneySum: salesIn(sold).saleMoney,
            saleCountSum: sold.length,
            returnMoneySum: Math.abs(salesIn(returned).saleMoney),
            returnCountSum: returned.length,
            orderMgrDiscountMoneySum: cents(managersDiscount(all)),
            orderCouponTotalMoneySum: all.消费券,
          },
        };
      },
    ),
    'GET read': takes(['orderNo'], ({ query, account }) => {
      const bill = found(account, query.orderNo!);
      return {
        ...headOf(bill),
        orderMachine: tillOf(bill),
        branch: { branchNum: bill.branchNum },
        payments: bill.payments.filter((payment) => !isCoupon(payment)).map(paymentOf),
        orderDetails: bill.lines.map(lineOf),
      };
    }),
  },
});

const RETURNED = 4;

/** The same bills in the form of head office. */
export const centerBills = area({
  prefix: '/vireon-center/v2/pos/posOrder/',
  payload: 'content',
  calls: {
    'GET :no': ({ params, account }) => {
      const { lines, isReturn } = found(account, params.no!);
      const posOrderDetails = lines.map(lineOf).map(({ posVariantDto, ...line }) => ({
        ...line,
        itemNum: posVariantDto.itemNum,
        orderDetailOnlineUnit: posVariantDto.itemUnit,
        orderDetailStateCode: isReturn ? RETURNED : 1,
      }));
      return { orderNo: params.no, posOrderDetails };
    },
  },
});
