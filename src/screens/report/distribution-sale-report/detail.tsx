import { useState } from 'react';
import { useLoad } from '#/components/hooks/useLoad';
import {
  distributionSaleGroups,
  useDistributionSale,
  useListPreferences,
} from '#/screens/report/distribution-sale-report/distributionSale';
import { categoriesAbove, findCategoriesAndSubcategories } from '#/services/goods/categoryTree';
import { getAllCategories } from '#/services/goods/goodsService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ReportFilter, ShownReport } from '#/trade/report/report';
import { switchFilter } from '#/trade/report/switchFilter';
import { categoryLevelFilter } from '#/trade/report/usualFilters';

export type Params = Partial<ShownReport>;

const link = 'report/distribution-sale-report/goods-detail';

const filters = (group: string | undefined): ReportFilter[] => [
  switchFilter({
    key: 'isQueryCF',
    label: $t({ defaultMessage: '商品查询' }),
    text: $t({ defaultMessage: '组合商品按成分统计' }),
    states: ['TRUE', 'FALSE'],
  }),
  ...(group === 'category' ? [{ ...categoryLevelFilter(true), label: $t({ defaultMessage: '类别等级' }) }] : []),
];

const search = (param: string) => ({ search: { placeholder: $t({ defaultMessage: '输入类别/商品名称搜索' }), param } });

function DistributionSaleDetail(props: ScreenProps<Params>) {
  const [group, setGroup] = useState(props.route.params.group);
  const usual = useListPreferences();
  const [level, setLevel] = useState(usual.deepIndex);
  const { data: known } = useLoad(getAllCategories, []);

  // Goods above the chosen level have no category there.
  const above = categoriesAbove(known ?? [], level, known?.map(({ categoryCode }) => categoryCode) ?? []);
  const category = {
    ...search('filterCategory'),
    link,
    narrows: async (code: string) => ({
      categoryCodes: findCategoriesAndSubcategories(known ?? (await getAllCategories()), code),
    }),
    withoutKey: above.length ? { categoryCodes: above } : undefined,
  };
  const report = useDistributionSale(distributionSaleGroups({ link }, category, search('filterItem')));
  return (
    <DetailScreen
      {...props}
      report={{ ...report, filters: filters(group), filterValues: usual }}
      onGroup={setGroup}
      onFilters={({ deepIndex }) => setLevel(Number(deepIndex))}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/distribution-sale-report/detail',
  component: DistributionSaleDetail,
  options: { title: $t({ defaultMessage: '配销分析明细' }) },
});
