import type { Replies } from '#/screens/report/branch-operation-report/operationFigures';
import { sum } from '#/services/numbers/round';
import type { ReportRecord, ReportValue } from '#/trade/report/reportService';

/** An amount with its name: a way to pay or a branch. */
type NamedMoney = readonly [name: string, money: ReportValue];
/** The amounts of a period and of the one before it. */
type Amounts = readonly [now: readonly NamedMoney[], before: readonly NamedMoney[]];

export function amountsOf([now, before]: Replies, money: string, nameOf: (row: ReportRecord) => ReportValue): Amounts {
  const read = ({ rows }: Replies[0]) => rows.map((row): NamedMoney => [String(nameOf(row) ?? ''), row[money]]);
  return [read(now), read(before)];
}

export interface NamedPair {
  name: string;
  current: number;
  previous: number;
}

/**
 * Adds up amounts with the same name. Names that only occur in the period before are included, so that the rows add up
 * to its total.
 */
export function byName(amounts: readonly Amounts[]): NamedPair[] {
  const pairs = new Map<string, [now: ReportValue[], before: ReportValue[]]>();
  for (const period of [0, 1] as const)
    for (const [name, money] of amounts.flatMap((each) => each[period])) {
      const pair = pairs.get(name) ?? [[], []];
      pair[period].push(money);
      pairs.set(name, pair);
    }
  return [...pairs].map(([name, [now, before]]) => ({ name, current: sum(now), previous: sum(before) }));
}

export const pairTotal = (pairs: readonly NamedPair[]): Omit<NamedPair, 'name'> => ({
  current: sum(pairs.map(({ current }) => current)),
  previous: sum(pairs.map(({ previous }) => previous)),
});
