import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { type Comparison, PERIOD_ON_PERIOD } from '#/services/dates/periods';

/** Returns the compared period from the settings of a report. Its screens can't change it. */
export const useComparison = (report: string): Comparison => useDefaultPreferFilter(report, PERIOD_ON_PERIOD);

/** Returns the date by which documents are counted, such as that of their audit. The screens can't change it. */
export const useDateBasis = (): { dateType: string } => useDefaultPreferFilter('analysisVIO', { dateType: '审核时间' });
