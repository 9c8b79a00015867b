import dayjs, { type Dayjs } from 'dayjs';
import { times } from './amounts';
import { type Bill, type BillLine, feeOf, profitOf, type Way } from './bill';
import { stamp } from './clock';
import { billsOn } from './seed/bills';
import { noSupply, SUPPLY_NAMES, type Supplied } from './supply';

const noSales = {
  saleMoney: 0,
  /** What is left of the sales after the fees for payments. */
  receivedMoney: 0,
  /** How many customers have bought something, without those who have brought it back. */
  saleOrderCount: 0,
  /** How many lines of bills are added up, and how many lines these bills have in all. */
  lineCount: 0,
  allLinesCount: 0,
  /** How many pieces and kilograms customers have bought, less those that they have brought back. */
  saleAmount: 0,
  saleProfit: 0,
  /** What the shop earns on what it pays the centre for the goods. */
  distributionProfit: 0,
  newCardCount: 0,
  onlineMoney: 0,
  memberMoney: 0,
  memberOrderCount: 0,
  /** The coins that members have left in their change wallets, and have taken from them. */
  changeLeft: 0,
  changeTaken: 0,
  ...{ 微信: 0, 支付宝: 0, 现金: 0, 储值卡: 0, 美团外卖: 0, 京东到家: 0 },
  /** Coupons come on top of the sales. */
  ...{ 消费券: 0, 券售价: 0 },
  ...noSupply,
} satisfies Record<Way, number> & Record<string, number>;
/** The figures of some bills, and of documents. The money of each way to pay has its name. */
export type Sales = typeof noSales;
const names = Object.keys(noSales) as (keyof Sales)[];

/** Adds up bills, or some of their lines. The figures are exact when they are read. */
export class SalesSum {
  private readonly sums = { ...noSales };

  addSales(sales: Sales): void {
    for (const name of names) this.sums[name] += sales[name];
  }

  /** Adds a bill, or some of its lines with their share of its payments. */
  addBill(bill: Bill, lines: readonly BillLine[] = bill.lines): void {
    const { sums } = this;
    let money = 0;
    for (const line of lines) {
      money += line.money;
      sums.saleAmount += line.amount;
      sums.saleProfit += profitOf(line);
      sums.distributionProfit += line.money - (line.item.itemTransferPrice ?? 0) * line.amount;
    }
    const part = money / bill.money;
    const customers = bill.isReturn ? -1 : 1;
    sums.lineCount += customers * lines.length;
    sums.allLinesCount += customers * bill.lines.length;
    sums.saleMoney += money;
    sums.saleOrderCount += customers;
    if (bill.channel !== 'SHOP') sums.onlineMoney += money;
    if (bill.isNewMember) sums.newCardCount += 1;
    if (bill.member !== undefined) {
      sums.memberMoney += money;
      sums.memberOrderCount += customers;
    }
    sums.receivedMoney += money;
    for (const payment of bill.payments) {
      sums[payment.way] += payment.money * part;
      sums.receivedMoney -= feeOf(payment) * part;
    }
    if (bill.change > 0) sums.changeLeft += bill.change * part;
    else sums.changeTaken -= bill.change * part;
  }

  addSupply({ name, money, amount, profit }: Supplied): void {
    const [ofMoney, ofAmount, ofProfit] = SUPPLY_NAMES[name];
    this.sums[ofMoney] += money;
    this.sums[ofAmount] += amount;
    this.sums[ofProfit] += profit;
  }

  read(): Sales {
    const sales = { ...noSales };
    for (const name of names) sales[name] = times(this.sums[name], 1);
    return sales;
  }
}

export function salesIn(bills: readonly Bill[]): Sales {
  const sum = new SalesSum();
  for (const bill of bills) sum.addBill(bill);
  return sum.read();
}

/** The sales of whole days, as some reports need those of a year. */
const known = new Map<string, Sales>();

/** Returns the sales of a branch on a day until now. */
export function salesOn(branchNum: number, day: Dayjs): Sales {
  if (!day.isBefore(dayjs(), 'day')) return salesIn(billsOn(branchNum, day));
  const key = `${branchNum} ${stamp(day.valueOf()).slice(0, 10)}`;
  const sales = known.get(key) ?? salesIn(billsOn(branchNum, day));
  known.set(key, sales);
  return sales;
}

/** Returns the sales of some branches on some days. */
export function salesOf(branchNums: readonly number[], days: readonly Dayjs[]): Sales {
  const sum = new SalesSum();
  for (const branchNum of branchNums) for (const day of days) sum.addSales(salesOn(branchNum, day));
  return sum.read();
}
