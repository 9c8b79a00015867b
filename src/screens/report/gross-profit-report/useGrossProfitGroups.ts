import { useDrill } from '#/screens/report/gross-profit-report/useDrill';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { byDate } from '#/trade/report/groups';
import type { ReportGroup, WordSearch } from '#/trade/report/report';

/** Categories and goods have the same search. */
const search = (placeholder: string): { search: WordSearch } => ({
  search: { placeholder, param: 'filterItemAndCategory' },
});

/** Returns the groups for both lists of the report. A press on a row opens it by another group. */
export function useGrossProfitGroups(navigation: ScreenNavigation): ReportGroup[] {
  const drilled = useDrill(navigation);
  return [
    drilled('branch', { goal: true }),
    byDate('orderDetailBizday', { goal: true }),
    drilled('category', search($t({ defaultMessage: '输入类别名称搜索' }))),
    drilled('item', search($t({ defaultMessage: '输入商品名称搜索' }))),
    drilled('department'),
  ];
}
