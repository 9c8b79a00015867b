import { difference, sum } from '#/services/numbers/round';

/** Offers whose thresholds rise from step to step, such as "满100减5，满200减12". */

const MOST = 99_999_999;
type Threshold<Field extends string> = { [Name in Field]?: number | null };

/** Keeps a typed threshold between those of its neighbours; `gap` is the least distance. */
export const betweenSteps =
  <Field extends string>(steps: readonly Threshold<Field>[], place: number, field: Field, gap: number) =>
  (typed: number): number => {
    const before = steps[place - 1]?.[field] || 0;
    const after = steps[place + 1]?.[field] || MOST;
    const raised = typed <= before ? sum([before, gap]) : typed;
    return Math.max(raised >= after ? difference(after, gap) : raised, gap);
  };

/** The threshold of the next new step. */
export const nextThreshold = <Field extends string>(
  steps: readonly Threshold<Field>[],
  field: Field,
  gap: number,
): number => sum([steps.at(-1)?.[field] || gap, gap]);

/** Changes one of a list. */
export const withEntry = <Entry>(
  entries: readonly Entry[],
  place: number,
  change: (entry: Entry) => Partial<Entry>,
): Entry[] => entries.map((entry, at) => (at === place ? { ...entry, ...change(entry) } : entry));

export const withoutEntry = <Entry>(entries: readonly Entry[], place: number): Entry[] =>
  entries.filter((_, at) => at !== place);
