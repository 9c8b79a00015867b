import { useState } from 'react';
import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { GoodsList } from '#/screens/report/goods-report/GoodsList';
import { departmentRows, drillFilter, type GoodsReportParams } from '#/screens/report/goods-report/goodsAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ReportParams } from '#/trade/report/report';

export type Params = GoodsReportParams;

function Departments(props: ScreenProps<Params>) {
  const preferred = useDefaultPreferFilter('analysisGoods', { type: 'branch' });
  const usual: ReportParams = { type: preferred.type === 'branch' ? 'branch' : 'item' };
  const [{ type }, setFilters] = useState(usual);
  return (
    <GoodsList
      {...props}
      report={{ filters: [drillFilter()], filterValues: usual }}
      group={departmentRows({
        search: { placeholder: $t({ defaultMessage: '请输入部门名称搜索' }), param: 'filterDepartment' },
        link: type === 'item' ? 'report/goods-report/branches-deep' : 'report/goods-report/branches',
      })}
      onFilters={setFilters}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/departments',
  component: Departments,
  options: () => ({ title: departmentRows().title }),
});
