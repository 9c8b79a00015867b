import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { type Comparison, PERIOD_ON_PERIOD } from '#/services/dates/periods';

/** What the user has set for reports. The screens don't change it. */

/** With which period a report is compared, by the name of its settings. */
export const useComparison = (report: string): Comparison => useDefaultPreferFilter(report, PERIOD_ON_PERIOD);

/** The day on which documents count, such as that of their audit. */
export const useDateBasis = (): { dateType: string } => useDefaultPreferFilter('analysisVIO', { dateType: '审核时间' });
