import { type Account, area, checkBranch, Refusal, takes } from '../area';
import { before, stamp } from '../clock';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import type { World } from '../world';

const STATES = ['FINISHED', 'FINISHED', 'FINISHED', 'REPAID', 'CANCELED'];

const cents = (money: number): number => Math.round(money * 100) / 100;

interface Sale {
  orderNo: string;
  branchNum: number;
  orderTime: string;
  goods: Fields[];
  state?: string;
  isReturn?: boolean;
  isCash?: boolean;
}

function billOf({ goods, isReturn = false, isCash = false, state = 'FINISHED', ...sale }: Sale): Fields {
  const orderDetails = goods.map((item, place) => ({
    orderDetailItem: `${item.itemName}${isReturn ? '【退】' : ''}`,
    orderDetailPrice: item.itemBranchSalePrice,
    orderDetailAmount: place + 1,
    orderDetailMoney: cents((item.itemBranchSalePrice ?? 0) * (place + 1)),
    posVariantDto: { itemNum: item.itemNum, itemUnit: item.itemUnit },
  }));
  const paid = cents(orderDetails.reduce((sum, each) => sum + each.orderDetailMoney, 0));
  const received = Math.ceil(paid / 100) * 100;
  return {
    ...sale,
    orderMachine: '1号收银台',
    branch: { branchNum: sale.branchNum },
    orderPayMoney: paid,
    state,
    isReturn,
    payments: [
      isCash
        ? { paymentPayBy: '现金', paymentPaid: paid, paymentReceive: received, paymentChange: cents(received - paid) }
        : { paymentPayBy: '微信支付', paymentPaid: paid, paymentBuyerMoney: cents(paid - 1) },
    ],
    orderDetails,
  };
}

const HALF_A_MINUTE = 30_000;

/**
 * Bills of the last week in two stores, eight a day, those of today from just now. Each has two products, and the last
 * of each day was returned.
 */
const billsIn = (world: World): Fields[] => keptList(world, 'posBills', () => billsBefore(world));
const billsBefore = ({ clock, goods }: World): Fields[] =>
  Array.from({ length: 7 * 16 }, (_, index) => {
    const [days, step] = [Math.floor(index / 16), index % 16];
    const branchNum = step % 2 ? 12 : 11;
    const hour = String(8 + Math.floor(step / 2)).padStart(2, '0');
    const orderTime = days ? before(clock(), days, `${hour}:15:00`) : stamp(clock() - (16 - step) * HALF_A_MINUTE);
    return billOf({
      orderNo: `${orderTime.slice(0, 10).replaceAll('-', '')}${branchNum}${String(step + 1).padStart(4, '0')}`,
      branchNum,
      orderTime,
      goods: [goods[index + 3]!, goods[index + 40]!],
      state: STATES[step % STATES.length],
      isReturn: step > 13,
      isCash: step % 3 === 0,
    });
  });

/** Returns the bill of a sale in a report, whose number contains branch, day, hour and product. */
function reportedBill({ branches, goods }: World, orderNo: string): Fields | undefined {
  const [, branch, year, month, day, hour, itemNum] = /^(\d+)(\d\d)(\d\d)(\d\d)(\d\d)(\d{4})$/.exec(orderNo) ?? [];
  const item = goods.find((each) => each.itemNum === Number(itemNum));
  const branchNum = Number(branch);
  if (!item || !branches.some((each) => each.branchNum === branchNum)) return undefined;
  return billOf({ orderNo, branchNum, orderTime: `20${year}-${month}-${day} ${hour}:00:00`, goods: [item] });
}

const sumOf = (bills: Fields[]): number => cents(bills.reduce((sum, { orderPayMoney }) => sum + orderPayMoney, 0));

const found = (world: World, account: Account, orderNo: string): Fields => {
  const bill = billsIn(world).find((each) => each.orderNo === orderNo) ?? reportedBill(world, orderNo);
  if (!bill) throw new Refusal('账单不存在');
  checkBranch(account, bill.branchNum);
  return bill;
};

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
      ({ body, account }, world) => {
        const { branchNums, dates, pageSize, pageNumber, keywords, paymentMoney, paymentType, orders } = body;
        const { saleType, state, orderSource } = body;
        checkBranch(account, ...branchNums);
        const bills = billsIn(world)
          .filter(({ branchNum }) => branchNums.includes(branchNum))
          .filter(({ orderTime }) => orderTime >= dates[0] && orderTime <= `${dates[1]} 23:59:59`)
          .filter((bill) => bill.orderNo.includes(keywords) && (!state || bill.state === state))
          .filter(({ isReturn }) => !saleType || isReturn === (saleType === 'RETURN'))
          // All bills were made at tills.
          .filter(() => orderSource !== 'ONLINE')
          .filter(({ payments }) => !paymentType || payments[0].paymentPayBy === paymentType)
          .filter(({ orderPayMoney: paid }) => !paymentMoney || (paid >= paymentMoney[0] && paid <= paymentMoney[1]))
          .sort((one, other) => one.orderTime.localeCompare(other.orderTime));
        if (orders[0].direction === 'DESC') bills.reverse();
        const [returned, sold] = [bills.filter(({ isReturn }) => isReturn), bills.filter(({ isReturn }) => !isReturn)];
        return {
          content: bills
            .slice((pageNumber - 1) * pageSize, pageNumber * pageSize)
            .map(({ orderNo, orderPayMoney, orderTime, state }) => ({ orderNo, orderPayMoney, orderTime, state })),
          summary: {
            receiveMoneySum: cents(sumOf(sold) - sumOf(returned)),
            saleMoneySum: sumOf(sold),
            saleCountSum: sold.length,
            returnMoneySum: sumOf(returned),
            returnCountSum: returned.length,
          },
        };
      },
    ),
    'GET read': takes(['orderNo'], ({ query, account }, world) => {
      const { branchNum, isReturn, ...bill } = found(world, account, query.orderNo!);
      return bill;
    }),
  },
});

const RETURNED = 4;

/** The same bills in the form of head office. */
export const centerBills = area({
  prefix: '/vireon-center/v2/pos/posOrder/',
  payload: 'content',
  calls: {
    'GET :no': ({ params, account }, world) => {
      const { orderDetails, isReturn } = found(world, account, params.no!);
      const posOrderDetails = orderDetails.map(({ posVariantDto, ...line }: Fields) => ({
        ...line,
        itemNum: posVariantDto.itemNum,
        orderDetailOnlineUnit: posVariantDto.itemUnit,
        orderDetailStateCode: isReturn ? RETURNED : 1,
      }));
      return { orderNo: params.no, posOrderDetails };
    },
  },
});
