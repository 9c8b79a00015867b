import dayjs from 'dayjs';
import { cents } from '../amounts';
import { area, PAGE, takes } from '../area';
import type { Fields } from '../documents';
import type { World } from '../world';

/** The baskets that travel with deliveries. */
export const BASKETS = [
  { containerName: '蓝色大筐', containerCode: 'K501', unitPrice: 20 },
  { containerName: '绿色蔬菜筐', containerCode: 'K503', unitPrice: 15 },
  { containerName: '鸡蛋托', containerCode: 'K505', unitPrice: 2.6 },
];
/** The baskets that a branch got today with its delivery, and those that it returned: each branch another number. */
const movesToday = ({ branches }: World, branchNum: number) => [
  { inputStock: 0, outputStock: 5, memo: '随车配送' },
  { inputStock: 12 + branches.findIndex((branch) => branch.branchNum === branchNum), outputStock: 0 },
];
/** On other days it returns hardly more than it gets. */
export const RETURNED = 9;
const USUAL_MOVES = [
  { inputStock: 0, outputStock: 8, memo: '随车配送' },
  { inputStock: RETURNED, outputStock: 0 },
];
const DAYS = 30;

const money = (price: number, quantity: number): number => cents(price * quantity);

/** The movements of a month until now, the newest day first. */
const movesOf = (world: World, branchNum: number): Fields[] =>
  Array.from({ length: DAYS }, (_, ago) => dayjs(world.clock()).subtract(ago, 'day'))
    .flatMap((day, ago) =>
      BASKETS.flatMap((basket, i) =>
        (ago ? USUAL_MOVES : movesToday(world, branchNum)).map((move, j) => ({
          ...basket,
          ...move,
          basketBorrowOrderFid: `KJ${day.format('YYMMDD')}${String(i * 2 + j + 1).padStart(2, '0')}`,
          createTime: day.format(`YYYY-MM-DD 0${6 + j}:1${i}:00`),
          inputMoney: money(basket.unitPrice, move.inputStock),
          outputMoney: money(basket.unitPrice, move.outputStock),
        })),
      ),
    )
    .filter(({ createTime }) => createTime <= world.time());

const total = (rows: Fields[], field: string): number => cents(rows.reduce((sum: number, row) => sum + row[field], 0));
const report = (rows: Fields[]) => ({
  items: rows.map(({ containerCode: _, ...row }) => row),
  totalInputStock: total(rows, 'inputStock'),
  totalOutputStock: total(rows, 'outputStock'),
  totalInputMoney: total(rows, 'inputMoney'),
  totalOutputMoney: total(rows, 'outputMoney'),
});

const QUERY = [...PAGE, 'keyWord', 'systemBookCode', 'dateFrom', 'dateTo', 'dcBranchNum', 'inputOrOutput'] as const;

/** Returns the movements that match the query. */
const asked = (
  { keyWord = '', dateFrom, dateTo, dcBranchNum, inputOrOutput }: Partial<Record<string, string>>,
  world: World,
) =>
  movesOf(world, Number(dcBranchNum)).filter(
    ({ containerName, containerCode, createTime, inputStock }) =>
      `${containerName}${containerCode}`.includes(keyWord) &&
      createTime >= dateFrom! &&
      createTime <= dateTo! &&
      (!inputOrOutput || (inputOrOutput === '进项') === inputStock > 0),
  );

/** Baskets from the centre's side: returned ones come in, lent ones go out. */
export const basketStatistics = area({
  prefix: '/vireon-center/v2/report/',
  payload: 'content',
  calls: {
    'GET getStatisticsSummary': takes(QUERY, ({ query }, world) => {
      const moves = asked(query, world);
      const items = BASKETS.flatMap((basket) => {
        const own = moves.filter(({ containerCode }) => containerCode === basket.containerCode);
        const sums = ['inputStock', 'outputStock', 'inputMoney', 'outputMoney'].map((field) => [
          field,
          total(own, field),
        ]);
        return own.length ? [{ ...basket, ...Object.fromEntries(sums) }] : [];
      });
      return report(items);
    }),
    'GET getStatisticsDetail': takes([...QUERY, 'filterAntiCopyOrder'], ({ query }, world) =>
      report(asked(query, world)),
    ),
  },
});
