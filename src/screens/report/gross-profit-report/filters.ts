import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { $t } from '#/services/text/intl';
import type { ReportFilter, ReportParams } from '#/trade/report/report';
import { switchFilter } from '#/trade/report/switchFilter';

/** The filters of both lists in the report. */
export const documentFilters = (): ReportFilter[] => [
  {
    key: 'filterOffline',
    label: $t({ defaultMessage: '单据来源' }),
    type: 'radio',
    group: [
      { label: $t({ defaultMessage: '全部' }), value: '' },
      { label: $t({ defaultMessage: '门店' }), value: 'TRUE' },
      { label: $t({ defaultMessage: '线上' }), value: 'FALSE' },
    ],
  },
  switchFilter({
    key: 'isQueryCF',
    label: $t({ defaultMessage: '商品查询' }),
    text: $t({ defaultMessage: '组合商品按明细查询' }),
  }),
];

/** Returns the first values of the filters: those of the previous screen, or the user's preferences. */
export function useDocumentFilterValues(otherParams?: ReportParams): ReportParams {
  const preferred = useDefaultPreferFilter('analysisProfit', { isQueryCF: false, filterOffline: '' });
  if (!otherParams) return preferred;
  return { isQueryCF: otherParams.isQueryCF === 'TRUE', filterOffline: otherParams.filterOffline ?? '' };
}
