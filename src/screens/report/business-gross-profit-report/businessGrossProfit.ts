import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { $t } from '#/services/text/intl';
import { byBranch, byGoods } from '#/trade/report/groups';
import { amount, rate } from '#/trade/report/measures';
import type { Report, ReportGroup } from '#/trade/report/report';
import { useComparison, useDateBasis } from '#/trade/report/reportPreferences';
import { getSubPosItemType } from '#/trade/report/summaries';
import { wholeDay } from '#/trade/report/timeRows';

/** Returns the user's settings for the lists. */
export const useListPreferences = () => useDefaultPreferFilter('analysisInOutProfit', { delTag: 'TRUE', deepIndex: 0 });

/** Returns the report about profits from goods that the company buys or sells on commission. */
export function useBusinessGrossProfit(category: Partial<ReportGroup> = {}): Report {
  const { dateType } = useDateBasis();
  const comparison = useComparison('analysisBusinessGrossProfit');
  return {
    name: 'itemInOutAnalyisReport',
    pageName: '营业进销毛利',
    columns: [
      amount('realInoutProfitMoney', $t({ defaultMessage: '营业进销毛利' })),
      rate('realInoutProfitMoneyRate', $t({ defaultMessage: '营业进销毛利率' })),
      amount('realInoutMoney', $t({ defaultMessage: '营业进销金额' })),
      amount('realInoutCost', $t({ defaultMessage: '营业进销成本' })),
    ],
    groups: [
      {
        key: 'date',
        title: $t({ defaultMessage: '日期分组' }),
        primaryKey: 'bizday',
        labelKey: 'bizday',
        format: wholeDay,
        keepsOrder: true,
      },
      {
        key: 'category',
        title: $t({ defaultMessage: '类别分组' }),
        primaryKey: 'itemCategoryCode',
        labelKey: 'itemCategory',
        search: { placeholder: $t({ defaultMessage: '输入类别名称搜索' }), param: 'filterItemAndCategory' },
        link: 'report/business-gross-profit-report/goods-detail',
        // The category itself is included, as an empty list would request all categories.
        narrows: async (code) => ({ categoryCodes: [code, ...(await getSubPosItemType({ categoryCode: code }))] }),
        ...category,
      },
      byGoods(),
      {
        key: 'department',
        title: $t({ defaultMessage: '部门分组' }),
        primaryKey: 'department',
        labelKey: 'department',
        link: 'report/business-gross-profit-report/goods-detail',
        narrows: 'departments',
      },
      byBranch({ title: $t({ defaultMessage: '门店分组' }) }),
    ],
    params: { dateType, managementStyles: ['购销', '代销'], isQueryCF: 'TRUE' },
    comparison,
  };
}
