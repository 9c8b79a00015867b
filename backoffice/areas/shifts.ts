import { type Account, area, checkBranch, Refusal, takes, worksAt } from '../area';
import { before, stamp } from '../clock';
import type { Fields } from '../documents';
import type { World } from '../world';

const TAKINGS = { 现金: 1280.5, 微信: 3021.4, 支付宝: 986, 消费券: 20 };
const KEY = ['shiftTableNum', 'shiftTableBizday', 'branchNum'];
const LINE = [
  'shiftTablePaymentType',
  'shiftTablePaymentOriMoney',
  'shiftTablePaymentMoney',
  'shiftTablePaymentDiffMoney',
];
const HEADER = [...KEY, 'branchName', 'shiftTableUserName', 'shiftTableStart', 'shiftTableEnd', 'shiftTableStatus'];

const counted = (): Fields[] =>
  Object.entries(TAKINGS).map(([shiftTablePaymentType, money]) => ({
    shiftTablePaymentType,
    shiftTablePaymentOriMoney: money,
    shiftTablePaymentMoney: money,
    shiftTablePaymentDiffMoney: 0,
  }));

/** The cashiers and their shifts. The last one has an account, and enters her own takings. */
const CASHIERS = [
  { name: '赵一', userId: 1, start: '07:00:00' },
  { name: '钱二', userId: 2, start: '14:00:00' },
  { name: '小林', userId: 7002, start: '07:00:00' },
];

/** Three shifts a day in two stores. The second one is still open, and those of two days ago are audited. */
const shiftsIn = ({ kept, clock, branches }: World): Fields[] => {
  // Today's shifts have been handed over by now, however early it is.
  const at = (days: number, time: string) => [before(clock(), days, time), stamp(clock())].sort()[0];
  if (!kept.has('shifts'))
    kept.set(
      'shifts',
      [0, 1, 2].flatMap((days) =>
        [11, 12].flatMap((branchNum) =>
          CASHIERS.map(({ name, userId, start }, index) => ({
            shiftTableNum: index + 1,
            shiftTableBizday: before(clock(), days, '').slice(0, 10).replaceAll('-', ''),
            branchNum,
            branchName: branches.find((branch) => branch.branchNum === branchNum)?.branchName,
            shiftTableUserName: name,
            shiftTableUserId: userId,
            shiftTableStart: at(days, start),
            shiftTableEnd: days || index !== 1 ? at(days, '22:00:00') : null,
            shiftTableStatus: days === 2 ? 1 : 0,
            details: days === 2 ? counted() : [],
          })),
        ),
      ),
    );
  return kept.get('shifts') as Fields[];
};

function shiftOf(world: World, account: Account, key: Fields): Fields {
  checkBranch(account, key.branchNum);
  const found = shiftsIn(world).find((shift) => KEY.every((name) => String(shift[name]) === String(key[name])));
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
        'start',
        'end',
        'branchNums',
        'departments',
        'shiftTableNum',
        'queryType',
        'money',
        'count',
        'moneyRatio',
        'countRatio',
        'date',
        'branchNum',
        'payType',
      ],
      () => ({
        header: ['money', ...Object.keys(TAKINGS).map((type) => `money&payType=${type}`)],
        rows: [[Object.values(TAKINGS).reduce((sum, each) => sum + each, 0), ...Object.values(TAKINGS)]],
        summary: [],
      }),
    ),
  },
});
