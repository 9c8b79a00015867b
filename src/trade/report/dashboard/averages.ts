import { product, quotient, sum } from '#/services/numbers/round';

/** Whether a figure of the report service can't be added up, judged by its name. */
export const isAverage = (name: string): boolean => /(率|占比|客单价|均价)$/.test(name);

/** Whether a figure tells what there is on a day. It adds up over branches, but not over days. */
export const isStock = (name: string): boolean => name.startsWith('库存');

/** The figures that weight averages. A shop with more customers counts for more. */
export const WEIGHTS: Readonly<Record<string, string>> = {
  客单价: '客单量',
  会员客单价: '会员客单量',
  毛利率: '营业额',
  会员卡消费占比: '营业额',
};

/** Returns the weighted average of several values, or undefined if a weight is missing. */
export function averageOf(values: readonly unknown[], weights: readonly unknown[]): number | undefined {
  if (values.length === 1) return values[0] === undefined ? undefined : Number(values[0]) || 0;
  if (weights.some((weight) => weight === undefined)) return undefined;
  const whole = sum(weights);
  const parts = values.map((value, i) => product(Number(value) || 0, Number(weights[i]) || 0));
  return whole ? quotient(sum(parts), whole) : 0;
}
