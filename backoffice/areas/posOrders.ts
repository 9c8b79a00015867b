import { type Account, area, checkBranch, Refusal, takes } from '../area';
import { before } from '../clock';
import type { Fields } from '../documents';
import type { World } from '../world';

const STATES = ['FINISHED', 'FINISHED', 'FINISHED', 'REPAID', 'CANCELED'];

/** Eight bills a day of the last week in two stores. Each has two products, and the last of each day came back. */
const billsIn = ({ clock, goods }: World): Fields[] =>
  Array.from({ length: 7 * 16 }, (_, index) => {
    const [days, step] = [Math.floor(index / 16), index % 16];
    const branchNum = step % 2 ? 12 : 11;
    const orderTime = before(clock(), days, `${String(8 + Math.floor(step / 2)).padStart(2, '0')}:15:00`);
    const isReturn = step > 13;
    const orderDetails = [goods[index + 3]!, goods[index + 40]!].map((item, place) => ({
      orderDetailItem: `${item.itemName}${isReturn ? '【退】' : ''}`,
      orderDetailPrice: item.itemBranchSalePrice,
      orderDetailAmount: place + 1,
      orderDetailMoney: Math.round((item.itemBranchSalePrice ?? 0) * (place + 1) * 100) / 100,
      posVariantDto: { itemNum: item.itemNum, itemUnit: item.itemUnit },
    }));
    const paid = Math.round(orderDetails.reduce((sum, each) => sum + each.orderDetailMoney, 0) * 100) / 100;
    const isCash = step % 3 === 0;
    return {
      orderNo: `${orderTime.slice(0, 10).replaceAll('-', '')}${branchNum}${String(step + 1).padStart(4, '0')}`,
      branchNum,
      orderTime,
      orderPayMoney: paid,
      state: STATES[step % STATES.length],
      isReturn,
      payments: [
        isCash
          ? { paymentPayBy: '现金', paymentPaid: paid, paymentReceive: Math.ceil(paid / 100) * 100, paymentChange: 0 }
          : { paymentPayBy: '微信支付', paymentPaid: paid, paymentBuyerMoney: Math.round((paid - 1) * 100) / 100 },
      ],
      orderDetails,
    };
  });

const sumOf = (bills: Fields[]): number =>
  Math.round(bills.reduce((sum, { orderPayMoney }) => sum + orderPayMoney, 0) * 100) / 100;

const found = (world: World, account: Account, orderNo: string): Fields => {
  const bill = billsIn(world).find((each) => each.orderNo === orderNo);
  if (!bill) throw new Refusal('账单不存在');
  checkBranch(account, bill.branchNum);
  return bill;
};

/** What the tills have sold, bill by bill. */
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
        'state',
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
        const { branchNums, dates, pageSize, pageNumber, keywords, state, paymentMoney, paymentType, orders } = body;
        checkBranch(account, ...branchNums);
        const bills = billsIn(world)
          .filter(({ branchNum }) => branchNums.includes(branchNum))
          .filter(({ orderTime }) => orderTime >= dates[0] && orderTime <= `${dates[1]} 23:59:59`)
          .filter((bill) => bill.orderNo.includes(keywords) && (!state || bill.state === state))
          .filter(({ payments }) => !paymentType || payments[0].paymentPayBy === paymentType)
          .filter(({ orderPayMoney: paid }) => !paymentMoney || (paid >= paymentMoney[0] && paid <= paymentMoney[1]))
          .sort((one, other) => one.orderTime.localeCompare(other.orderTime));
        if (orders[0].direction === 'DESC') bills.reverse();
        const [returned, sold] = [bills.filter(({ isReturn }) => isReturn), bills.filter(({ isReturn }) => !isReturn)];
        return {
          content: bills
            .slice((pageNumber - 1) * pageSize, pageNumber * pageSize)
            .map(({ payments: _, orderDetails: __, ...bill }) => bill),
          summary: {
            receiveMoneySum: Math.round((sumOf(sold) - sumOf(returned)) * 100) / 100,
            saleMoneySum: sumOf(sold),
            saleCountSum: sold.length,
            returnMoneySum: sumOf(returned),
            returnCountSum: returned.length,
          },
        };
      },
    ),
    'GET read': takes(['orderNo'], ({ query, account }, world) => found(world, account, query.orderNo!)),
  },
});
