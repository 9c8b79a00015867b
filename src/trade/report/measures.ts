import type { ReportColumn } from '#/trade/report/report';

type Measure = (key: string, name: string, own?: Partial<ReportColumn>) => ReportColumn;

/** Returns a function for a kind of column. A report adds its own settings, such as `hasShare` or a right. */
const measure =
  (kind: Partial<ReportColumn>): Measure =>
  (key, name, own) => ({ key, name, ...kind, ...own });

/** Money and quantities, which may be weights. */
export const amount = measure({ precision: 2 });
export const count = measure({ precision: 0 });
export const average = measure({ precision: 2, unit: 'average' });
/** Rates in percent: 12.5 is shown as "12.50%". */
export const rate = measure({ unit: 'percent' });
