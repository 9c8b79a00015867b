import type { GoodsGrade } from '#/services/goods/records';
import { cents } from './amounts';
import { goods, type SeedGoods } from './seed/goods';

/** What a customer has bought of a product. The price times the amount is the money. */
export interface BillLine {
  item: SeedGoods;
  grade?: GoodsGrade;
  price: number;
  amount: number;
  money: number;
}

export interface Payment {
  way: Way;
  money: number;
}

/** A sale of a shop. Everything that reports tell about sales is a sum over bills or their lines. */
export interface Bill {
  orderNo: string;
  branchNum: number;
  /** "YYYY-MM-DD HH:mm:ss" */
  orderTime: string;
  hour: number;
  /** The number of the cashier's shift. */
  shift: number;
  /** Only finished bills count. */
  state: 'FINISHED' | 'REPAID' | 'CANCELED';
  /** The amounts and the money of returned goods are below 0. */
  isReturn: boolean;
  channel: 'SHOP' | 'MALL' | 'PLATFORM';
  /** The number of the member. */
  member?: number;
  /** The customer has become a member with this bill. */
  isNewMember: boolean;
  money: number;
  /** What is paid by coupon comes on top of the money. */
  payments: Payment[];
  coupon?: Coupon;
  /** The coins that a member has left in the change wallet. Below 0 they were taken from it. */
  change: number;
  lines: BillLine[];
}

/** How many of a hundred bills are paid in each way. The last two are platforms, which pay for what they have sold. */
export const WAYS = { 微信: 42, 支付宝: 20, 现金: 18, 储值卡: 14, 美团外卖: 4, 京东到家: 2 };
/** A coupon brings what was paid for it, and what it is worth besides. */
export const COUPON_WAYS = ['消费券', '券售价'] as const;
export type Way = keyof typeof WAYS | (typeof COUPON_WAYS)[number];
export const ALL_WAYS = [...(Object.keys(WAYS) as (keyof typeof WAYS)[]), ...COUPON_WAYS];
export const isCoupon = ({ way }: Payment): boolean => !(way in WAYS);
const FEES: Partial<Record<Way, number>> = { 微信: 0.006, 支付宝: 0.006, 美团外卖: 0.06, 京东到家: 0.06 };
/** Returns what the payment service or the platform keeps of a payment. */
export const feeOf = ({ way, money }: Payment): number => cents(money * (FEES[way] ?? 0));

/** Coupons with the platforms that sell them, what they cost there, and what they are worth besides. */
export const COUPONS = (
  [
    ['会员生日券', null, 1, 4],
    ['满50减5', '美团', 4, 1],
    ['双人水果餐', '抖音', 15.9, 4],
    ['早餐套餐', '美团', 7.9, 2],
    ['满100减12', '美团', 9, 3],
    ['水果8折', '美团', 2, 3],
    ['新客立减8元', '抖音', 5, 3],
    ['蔬菜兑换', '抖音', 6.9, 1],
    ['鸡蛋兑换', '抖音', 9.9, 2],
    ['晚市折扣', '美团', 1, 2],
    ['周三会员日', '抖音', 2, 2],
    ['粮油满减', '美团', 8, 2],
  ] as const
).map(([couponName, platform, 券售价, 消费券]) => ({ couponName, platform, 券售价, 消费券 }));
export type Coupon = (typeof COUPONS)[number];

/** Who works at the tills of each shop, shift by shift. 小林 has an account, and enters her own takings. */
export const CASHIERS: Record<number, { name: string; userId: number }[]> = {
  11: [
    { name: '赵燕', userId: 1 },
    { name: '钱磊', userId: 2 },
    { name: '小林', userId: 7002 },
  ],
  12: [
    { name: '周敏', userId: 3 },
    { name: '李强', userId: 4 },
    { name: '王芳', userId: 5 },
  ],
  21: [
    { name: '吴悦', userId: 6 },
    { name: '郑凯', userId: 7 },
    { name: '冯洁', userId: 8 },
  ],
};
export const cashierOf = ({ branchNum, shift }: Bill): string => CASHIERS[branchNum]![shift - 1]!.name;

export const tillOf = ({ shift }: Pick<Bill, 'shift'>): string => `${shift === 3 ? 2 : 1}号收银台`;

/** Returns what is left of the money of a line after the cost of its goods. */
export const profitOf = ({ item, amount, money }: BillLine): number =>
  cents(money - (item.itemCostPrice ?? 0) * amount);

/** Returns the parts of a kit as lines of their own, which share its money by their usual prices. */
export function partsOf(line: BillLine): BillLine[] {
  const { posItemKits = [] } = line.item;
  if (!posItemKits.length) return [line];
  const parts = posItemKits.map(({ kitItemNum, posItemKitAmount = 1 }) => {
    const item = goods.find(({ itemNum }) => itemNum === kitItemNum)!;
    return { item, price: item.itemRegularPrice ?? 0, amount: line.amount * posItemKitAmount };
  });
  const worth = parts.reduce((sum, { price, amount }) => sum + price * amount, 0);
  let rest = line.money;
  return parts.map((part, i) => {
    const money = i < parts.length - 1 ? cents((line.money * part.price * part.amount) / worth) : rest;
    rest = cents(rest - money);
    return { ...part, price: cents(money / part.amount), money };
  });
}

/** Returns a payment in the form of a bill, so that it can be added up alone. */
export const asBill = (bill: Bill, payment: Payment): Bill => ({
  ...bill,
  money: payment.money,
  payments: [payment],
  lines: [{ ...bill.lines[0]!, amount: 0, money: payment.money }],
});
