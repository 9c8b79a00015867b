import dayjs, { type Dayjs } from 'dayjs';
import { cents } from '../amounts';
import { type Account, area, checkBranch, Refusal, takes, worksAt } from '../area';
import { ALL_WAYS, CASHIERS } from '../bill';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import { salesIn } from '../sales';
import { billsOn, LATE_SHIFT } from '../seed/bills';
import type { World } from '../world';

const KEY = ['shiftTableNum', 'shiftTableBizday', 'branchNum'];
const LINE = [
  'shiftTablePaymentType',
  'shiftTablePaymentOriMoney',
  'shiftTablePaymentMoney',
  'shiftTablePaymentDiffMoney',
];
const HEADER = [...KEY, 'branchName', 'shiftTableUserName', 'shiftTableStart', 'shiftTableEnd', 'shiftTableStatus'];

/** When the shifts of a day begin and end, by their numbers from 1. */
const SHIFTS = [
  { from: 0, to: LATE_SHIFT },
  { from: LATE_SHIFT, to: 24 },
  { from: 0, to: LATE_SHIFT },
];

/** Returns the money of a shift by way of payment. */
export function takingsIn({ branchNum, shiftTableBizday, shiftTableNum }: Fields): [way: string, money: number][] {
  const bills = billsOn(Number(branchNum), dayjs(shiftTableBizday));
  const sales = salesIn(bills.filter(({ shift }) => shift === Number(shiftTableNum)));
  return ALL_WAYS.map((way) => [way, sales[way]]);
}

/** Returns the lines of a shift whose money was complete. */
const counted = (shift: Fields): Fields[] =>
  takingsIn(shift).map(([shiftTablePaymentType, money]) => ({
    shiftTablePaymentType,
    shiftTablePaymentOriMoney: money,
    shiftTablePaymentMoney: money,
    shiftTablePaymentDiffMoney: 0,
  }));

/** Returns the shifts of a day that have begun by now. Those of two days ago are audited, and 小林 hasn't counted yesterday's. */
function shiftsOn(days: number, now: Dayjs, { branches }: World): Fields[] {
  const at = (hour: number) => now.subtract(days, 'day').startOf('day').hour(hour);
  const written = (moment: Dayjs) => moment.format('YYYY-MM-DD HH:mm:ss');
  return Object.entries(CASHIERS).flatMap(([branch, cashiers]) =>
    cashiers.flatMap(({ name, userId }, index) => {
      const { from, to } = SHIFTS[index]!;
      const [start, end] = [at(from), at(to)];
      if (start.isAfter(now)) return [];
      const shift = {
        shiftTableNum: index + 1,
        shiftTableBizday: start.format('YYYYMMDD'),
        branchNum: Number(branch),
        branchName: branches.find(({ branchNum }) => branchNum === Number(branch))?.branchName,
        shiftTableUserName: name,
        shiftTableUserId: userId,
        shiftTableStart: written(start),
        shiftTableEnd: end.isAfter(now) ? null : written(end),
        shiftTableStatus: days === 2 ? 1 : 0,
      };
      const isCounted = days === 2 || (days === 1 && name !== '小林');
      return { ...shift, details: isCounted ? counted(shift) : [] };
    }),
  );
}

const isSame = (shift: Fields, key: Fields): boolean => KEY.every((name) => String(shift[name]) === String(key[name]));

/** Returns the shifts of three days, the latest day first. They begin and end while the stand-in runs. */
export function shiftsIn(world: World): Fields[] {
  const known = keptList<Fields>(world, 'shifts');
  for (const shift of [0, 1, 2].flatMap((days) => shiftsOn(days, dayjs(world.clock()), world))) {
    const own = known.find((each) => isSame(each, shift));
    if (own) own.shiftTableEnd = shift.shiftTableEnd;
    else known.push(shift);
  }
  return known.sort((one, other) => other.shiftTableBizday - one.shiftTableBizday);
}

function shiftOf(world: World, account: Account, key: Fields): Fields {
  checkBranch(account, key.branchNum);
  const found = shiftsIn(world).find((shift) => isSame(shift, key));
  if (!found) throw new Refusal('班次不存在');
  return found;
}

/** Shifts at the tills, and the money that cashiers hand in. */
export const shifts = [
  area({
    prefix: '/vireon-report/cloud/v2/basic/shiftTale/',
    payload: 'content',
    calls: {
      'GET read': takes(KEY, ({ query, account }, world) => {
        const { details, shiftTableUserId: _, ...shiftTableV2DTO } = shiftOf(world, account, query);
        return { shiftTableV2DTO, shiftTablePaymentV2DTOS: details };
      }),
    },
  }),
  area({
    prefix: '/vireon-center/v2/basic/shiftTale/',
    payload: 'content',
    calls: {
      'POST find': takes(['dateFrom', 'dateTo', 'userId', 'state', 'branchNums'], ({ body, account }, world) => {
        const day = (date: string) => date.slice(0, 10).replaceAll('-', '');
        return shiftsIn(world)
          .filter(({ shiftTableBizday: at }) => at >= day(body.dateFrom) && at <= day(body.dateTo))
          .filter(({ branchNum }) => body.branchNums.includes(branchNum) && worksAt(account, branchNum))
          .filter(({ shiftTableUserId }) => body.userId === undefined || shiftTableUserId === body.userId)
          .filter(({ shiftTableStatus }) => body.state === undefined || shiftTableStatus === body.state)
          .map(({ details: _, shiftTableUserId: __, ...shift }) => shift);
      }),
      'POST audit': takes(
        ['audit', { shiftTableV2DTO: [...HEADER, { details: LINE }], shiftTablePaymentV2DTOS: LINE }] as never,
        ({ body, account }: { body: Fields; account: Account }, world) => {
          const shift = shiftOf(world, account, body.shiftTableV2DTO);
          if (shift.shiftTableStatus) throw new Refusal('缴款单已审核');
          if (!shift.shiftTableEnd) throw new Refusal('尚未交班');
          Object.assign(shift, { details: body.shiftTablePaymentV2DTOS, shiftTableStatus: body.audit ? 1 : 0 });
          return null;
        },
      ),
    },
  }),
];

/** The takings of one shift. */
export const takings = area({
  prefix: '/vireon-report/cloud/v2/report/api/',
  payload: 'content',
  calls: {
    'POST paymentNewReport': takes(
      [
        ...['start', 'end', 'branchNums', 'departments', 'shiftTableNum'],
        ...['queryType=营业收入,会员储值,会员换卡,会员续卡,其他收支,付费会员注册', 'money=VISIBLE', 'payType=VISIBLE'],
        ...['count=HIDDEN', 'moneyRatio=HIDDEN', 'countRatio=HIDDEN', 'date=HIDDEN', 'branchNum=HIDDEN'],
      ] as const,
      ({ body }) => {
        const { branchNums: branchNum, start: shiftTableBizday, shiftTableNum } = body;
        const taken = takingsIn({ branchNum, shiftTableBizday, shiftTableNum });
        const money = taken.map(([, each]) => each);
        return {
          header: ['money', ...taken.map(([way]) => `money&payType=${way}`)],
          rows: [[cents(money.reduce((sum, each) => sum + each, 0)), ...money]],
          summary: [],
        };
      },
    ),
  },
});
