import { difference, sum } from '#/services/numbers/round';

/** Offers whose thresholds rise with each step, such as "满100减5，满200减12". */

const MOST = 99_999_999;
type Threshold<Field extends string> = { [Name in Field]?: number | null };

/** Keeps a typed threshold between those of its neighbours, with at least `gap` between them. */
export const betweenSteps =
  <Field extends string>(steps: readonly Threshold<Field>[], place: number, field: Field, gap: number) =>
  (typed: number, isTyped = true): number => {
    if (!isTyped) return typed;
    const before = steps[place - 1]?.[field] || 0;
    const after = steps[place + 1]?.[field] || MOST;
    const raised = typed <= before ? sum([before, gap]) : typed;
    return Math.max(raised >= after ? difference(after, gap) : raised, gap);
  };

/** Adds a step a little above the last one, which is settled first, as its field may still have the focus. */
export const withNextStep = <Field extends string, Step extends Threshold<Field>>(
  steps: readonly Step[],
  field: Field,
  gap: number,
  fresh: Step,
): Step[] => {
  const last = steps.length - 1;
  const reached = betweenSteps(steps, last, field, gap)(steps[last]?.[field] || gap);
  return [
    ...withEntry(steps, last, () => ({ [field]: reached }) as Partial<Step>),
    { ...fresh, [field]: sum([reached, gap]) },
  ];
};

/** Changes one entry of a list. */
export const withEntry = <Entry>(
  entries: readonly Entry[],
  place: number,
  change: (entry: Entry) => Partial<Entry>,
): Entry[] => entries.map((entry, at) => (at === place ? { ...entry, ...change(entry) } : entry));

export const withoutEntry = <Entry>(entries: readonly Entry[], place: number): Entry[] =>
  entries.filter((_, at) => at !== place);
