import type { Dayjs } from 'dayjs';
import { area, takes } from '../area';
import { numbersIn } from '../documents';
import { daysBetween, periodsOf, SUMMARY_QUERY } from '../periods';
import { branchNames } from '../reportDivisions';
import { salesOf } from '../sales';

/** How many cards shops have given to new members. */
export const newCards = [
  area({
    prefix: '/vireon-center/v2/report/',
    payload: 'content',
    calls: {
      'POST findCardDateSummary': takes(SUMMARY_QUERY, ({ body }) => {
        const { days, earlier } = periodsOf(body);
        const cards = (period: Dayjs[]) => salesOf(numbersIn(body.branchNums), period).newCardCount;
        return { details: [], detailMonths: [], newCardCount: cards(days), newCardCountMonth: cards(earlier) };
      }),
    },
  }),
  // A ranking of all branches, the same for every user.
  area({
    prefix: '/vireon-center/v2/card/',
    payload: 'content',
    calls: {
      'POST findDeliverCardRank': takes(['dateFrom', 'dateTo'], ({ body }, world) => {
        const days = daysBetween(body.dateFrom, body.dateTo);
        return world.branches
          .map((branch) => ({ ...branchNames(branch), count: salesOf([branch.branchNum], days).newCardCount }))
          .filter(({ count }) => count)
          .sort((one, other) => other.count - one.count);
      }),
    },
  }),
];
