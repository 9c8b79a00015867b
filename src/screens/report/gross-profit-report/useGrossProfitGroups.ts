import { useDrill } from '#/screens/report/gross-profit-report/useDrill';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { byDate } from '#/trade/report/groups';
import type { ReportGroup, WordSearch } from '#/trade/report/report';

/** Categories and goods are found by the same filter. */
const search = (placeholder: string): { search: WordSearch } => ({
  search: { placeholder, param: 'filterItemAndCategory' },
});

/** The ways in which both lists of the report are divided. A press on a row divides it by another one. */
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
