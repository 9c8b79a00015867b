import type { Dayjs } from 'dayjs';
import { sum } from '#/services/numbers/round';
import { fraction } from '../amounts';
import { area, checkBranch, takes } from '../area';
import { daysBetween } from '../periods';
import { billsOf } from '../seed/bills';
import { HEAD_OFFICE, SHOPS } from '../seed/documents';

/**
 * The scales at the tills of a branch, with whose recognition they use, which part of the sold goods they weigh, and
 * which part of these is the first or one of the first six that they offer.
 */
const TERMINALS = [
  { posMachineName: '1号收银台', posAiChannel: 'TambloAI', weighed: 0.35, first: 0.83, amongSix: 0.95 },
  { posMachineName: '2号收银台', posAiChannel: 'TambloAI', weighed: 0.25, first: 0.72, amongSix: 0.9 },
  { posMachineName: '自助收银台', posAiChannel: 'TambloAI', weighed: 0.15, amongSix: 0.85 },
  { posMachineName: '生鲜收银台', posAiChannel: '支付宝AI', weighed: 0.25, first: 0.79, amongSix: 0.93 },
];
type Terminal = (typeof TERMINALS)[number];

/** Returns how many goods a branch has weighed for its customers. Head office, which has no tills, stands for all shops. */
const weighedOn = (branchNum: number, day: Dayjs): number =>
  billsOf(branchNum === HEAD_OFFICE ? SHOPS : [branchNum], [day])
    .filter(({ channel, isReturn }) => channel === 'SHOP' && !isReturn)
    .flatMap(({ lines }) => lines)
    .filter(({ item }) => item.itemWeightFlag).length;

/** Returns the recognitions of a scale on each day. */
function daysOf(branchNum: number, { weighed, first, amongSix }: Terminal, [from, to]: [string, string]) {
  const rate = (usual: number, day: Dayjs) => Math.round(usual * 100 + (day.date() % 5)) / 100;
  return daysBetween(from, to).map((day) => ({
    date: day.format('MM-DD'),
    allc: Math.round(weighedOn(branchNum, day) * weighed),
    top1Ratio: first ? rate(first, day) : null,
    top6Ratio: rate(amongSix, day),
  }));
}

function totalOf(days: ReturnType<typeof daysOf>) {
  const allc = sum(days.map((day) => day.allc));
  const rate = (name: 'top1Ratio' | 'top6Ratio') => fraction(sum(days.map((day) => day.allc * (day[name] ?? 0))), allc);
  return { allc, top1Ratio: rate('top1Ratio') || null, top6Ratio: rate('top6Ratio') };
}

/** Reports on how well the scales at the tills recognise goods. */
export const recognition = area({
  prefix: '/vireon-retail/quorix.retail.business.posai.useinfo.',
  payload: 'result',
  snake: true,
  calls: {
    'POST find': takes(['date', 'posAiChannel', 'branchNum', 'posAiSerialNum'], ({ body, account }) => {
      checkBranch(account, body.branchNum);
      return TERMINALS.map((terminal, i) => ({ terminal, posAiSerialNum: `${body.branchNum}-${i + 1}` }))
        .filter(({ terminal }) => !body.posAiChannel || terminal.posAiChannel === body.posAiChannel)
        .filter(({ posAiSerialNum }) => !body.posAiSerialNum || posAiSerialNum === body.posAiSerialNum)
        .map(({ terminal, posAiSerialNum }) => ({
          posAiSerialNum,
          posMachine: { posMachineName: terminal.posMachineName },
          ...totalOf(daysOf(body.branchNum, terminal, body.date)),
        }));
    }),
    'POST finddetail': takes(['date', 'posAiSerialNum'], ({ body }) => {
      const [branchNum, place] = body.posAiSerialNum.split('-').map(Number) as [number, number];
      const terminal = TERMINALS[place - 1];
      return terminal ? daysOf(branchNum, terminal, body.date) : [];
    }),
  },
});
