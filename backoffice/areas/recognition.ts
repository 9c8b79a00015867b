import { area, checkBranch, takes } from '../area';
import { periodsOf } from '../sales';

const daysBetween = ([dateFrom, dateTo]: [string, string]) => periodsOf({ dateFrom, dateTo }).days;

const TERMINALS = ['1号收银台', '2号收银台', '自助收银台'];

/** Reports on how well the scales at the tills recognise goods. */
export const recognition = area({
  prefix: '/vireon-retail/quorix.retail.business.posai.useinfo.',
  payload: 'result',
  snake: true,
  calls: {
    'POST find': takes(['date', 'posAiChannel', 'branchNum', 'posAiSerialNum'], ({ body, account }) => {
      checkBranch(account, body.branchNum);
      const days = daysBetween(body.date);
      return TERMINALS.map((posMachineName, i) => ({
        posAiSerialNum: `${body.branchNum}-${i + 1}`,
        posMachine: { posMachineName },
        allc: days.length * (400 - 90 * i),
        top1Ratio: i === 2 ? null : 0.8523 - i / 10,
        top6Ratio: 0.97 - i / 20,
      })).filter(({ posAiSerialNum }) => !body.posAiSerialNum || posAiSerialNum === body.posAiSerialNum);
    }),
    'POST finddetail': takes(['date', 'posAiSerialNum'], ({ body }) =>
      daysBetween(body.date).map((day, i) => ({
        date: day.format('MM-DD'),
        allc: 380 + ((i * 37) % 60),
        top1Ratio: 0.8 + (i % 5) / 100,
        top6Ratio: 0.95 + (i % 4) / 100,
      })),
    ),
  },
});
