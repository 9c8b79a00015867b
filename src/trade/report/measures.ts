import type { ReportColumn } from '#/trade/report/report';

type Measure = (key: string, name: string, own?: Partial<ReportColumn>) => ReportColumn;

/** The columns that most reports have. A report adds what is its own, such as `hasShare` or the right to see it. */
const measure =
  (kind: Partial<ReportColumn>): Measure =>
  (key, name, own) => ({ key, name, ...kind, ...own });

/** Money, and goods that may be weighed. */
export const amount = measure({ precision: 2 });
export const count = measure({ precision: 0 });
export const average = measure({ precision: 2, unit: 'average' });
/** 12.5 for "12.50%". */
export const rate = measure({ unit: 'percent' });
