import type { Dayjs } from 'dayjs';
import { templatesOf } from './areas/goodsQueries';
import { type Bill, type BillLine, cashierOf } from './bill';
import { type Fields, listed } from './documents';
import { type Asked, categoryOf } from './reportFilters';
import type { World } from './world';

export type Value = string | number | null;

/** A day of a branch. */
export interface BranchDay {
  branchNum: number;
  day: Dayjs;
  /** Its date, or for the compared period that of the day that it is compared with. */
  date: string;
  /** Its date, or in a report of more than a month only the month. */
  dateOrMonth: string;
}

interface Dated {
  at: BranchDay;
}
/** Goods of a bill or of another document. */
interface Traded extends Dated {
  goods: World['goods'][number];
  grade?: BillLine['grade'];
}
interface Sold extends Traded {
  bill: Bill;
  line: BillLine;
}
interface Documented extends Traded {
  document: Fields;
}

/** How a column divides a report into rows. */
export interface Division<Part> {
  /** Returns the value that the parts of a row share. */
  key: (part: Part, asked: Asked) => Value;
  /** Returns the columns of the row that aren't figures; the key alone unless given. */
  names?: (part: Part, asked: Asked) => Record<string, Value>;
}

/** Returns the names of a branch. Users can choose to see the second one. */
export const branchNames = ({ branchName, branchCode }: World['branches'][number]) => ({
  branchName,
  outBranchName: `${branchCode}号店`,
});

/** The columns that divide a report by whole days of branches. */
export const BY_DAY: Record<string, Division<Dated>> = {
  bizday: { key: ({ at }) => at.date },
  date: { key: ({ at }) => at.date },
  shiftTableBizday: { key: ({ at }) => at.dateOrMonth },
  orderDetailBizday: { key: ({ at }) => at.date },
  branchNum: {
    key: ({ at }) => at.branchNum,
    names({ at: { branchNum } }, { world }) {
      const branch = world.branches.find((each) => each.branchNum === branchNum)!;
      const { branchCode, branchRegionNum } = branch;
      return { branchNum, branchCode, branchRegionNum, ...branchNames(branch) };
    },
  },
};

/** Returns the grade of sold goods if the report tells grades apart. */
const gradeOf = ({ grade }: Traded, { body }: Asked): BillLine['grade'] =>
  body.itemGradeNum || listed(body.itemGradeNums).length ? grade : undefined;

const byCategory: Division<Traded>['key'] = ({ goods }, asked) => categoryOf(goods, asked).categoryCode;
const byDepartment: Division<Traded>['key'] = ({ goods }) => goods.itemDepartment ?? '';

const BY_GOODS: Record<string, Division<Traded>> = {
  itemNum: {
    // The numbers of grades are below 1000.
    key: (part, asked) => part.goods.itemNum + (gradeOf(part, asked)?.itemGradeNum ?? 0) / 1000,
    names(part, asked) {
      const { itemNum, itemName } = part.goods;
      const { itemGradeNum = null, itemGradeName = null } = gradeOf(part, asked) ?? {};
      const templates = templatesOf(asked.world).filter(({ itemNums }) => itemNums.includes(itemNum));
      return {
        ...{ itemNum, itemName, itemEnName: '', itemFlagNum: templates.map(({ itemFlagNum }) => itemFlagNum).join() },
        ...{ itemGradeNum, itemGradeName, itemGradeType: null },
      };
    },
  },
  itemCategoryCode: {
    key: byCategory,
    names({ goods }, asked) {
      const { categoryCode, categoryName } = categoryOf(goods, asked);
      return { itemCategoryCode: categoryCode, itemCategoryName: categoryName, itemCategory: categoryName };
    },
  },
  categoryCode: {
    key: byCategory,
    names({ goods }, asked) {
      const { categoryCode, categoryName } = categoryOf(goods, asked);
      return { categoryCode, categoryName };
    },
  },
  department: { key: byDepartment },
  itemDepartment: { key: byDepartment },
  brand: { key: ({ goods }) => goods.itemBrand ?? '' },
};

/** Returns a number of minutes since midnight as "08:30". */
const clockTime = (minutes: number): string =>
  [minutes / 60, minutes % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':');

/** The columns that divide bills. */
export const SALES_DIVISIONS: Record<string, Division<Sold>> = {
  orderNo: {
    key: ({ bill, goods }) => `${bill.orderNo} ${goods.itemNum}`,
    names: ({ bill: { orderNo, orderTime }, line: { price, grade }, goods: { itemUnit = '' } }) => ({
      ...{ orderNo, orderTime, itemPrice: price, itemUnit, itemGradeUnit: grade?.itemGradeUnit ?? null },
    }),
  },
  couponName: {
    key: ({ bill }) => bill.coupon?.couponName ?? null,
    names: ({ bill: { coupon } }) => ({
      couponName: coupon?.couponName ?? null,
      couponPlatformType: coupon?.platform ?? null,
    }),
  },
  /** Divides payments in the form of bills. */
  paymentPayBy: { key: ({ bill }) => bill.payments[0]!.way },
  ...BY_DAY,
  hour: { key: ({ bill }) => bill.hour },
  hourSpace: {
    key({ bill: { hour, orderTime } }, { body: { interval = 60 } }) {
      const length = Number(interval);
      const minutes = hour * 60 + Number(orderTime.slice(14, 16));
      const from = minutes - (minutes % length);
      return `${clockTime(from)}-${clockTime(from + length)}`;
    },
  },
  ...BY_GOODS,
  orderSoldBy: { key: ({ bill }) => cashierOf(bill) },
};

/** The columns that divide other documents. */
export const SUPPLY_DIVISIONS: Record<string, Division<Documented>> = {
  clientFid: {
    key: ({ document }) => document.clientFid,
    names: ({ document: { clientFid, clientName } }) => ({ clientFid, clientName }),
  },
  ...BY_DAY,
  ...BY_GOODS,
};
