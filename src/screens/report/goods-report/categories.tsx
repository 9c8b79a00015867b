import { useState } from 'react';
import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { GoodsList } from '#/screens/report/goods-report/GoodsList';
import {
  categoryRows,
  drillFilter,
  type GoodsReportParams,
  isByGrade,
} from '#/screens/report/goods-report/goodsAnalysis';
import { UpButton } from '#/screens/report/goods-report/UpButton';
import { categoriesAbove, findCategoriesAndSubcategories } from '#/services/goods/categoryTree';
import { getAllCategories } from '#/services/goods/goodsService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { categoryLevels } from '#/trade/report/categoryLevels';
import { goodsMeasures, isQuantity } from '#/trade/report/goodsMeasures';
import type { GroupRow, ReportFilter, ReportParams, ShownReport } from '#/trade/report/report';
import { reportWithin } from '#/trade/report/reportWithin';

export type Params = GoodsReportParams;

/** An opened category, with the codes of all below it. */
interface Entered {
  label: string;
  codes: string[];
}

const levelFilter = (): ReportFilter => ({
  key: 'level',
  label: $t({ defaultMessage: '类别等级' }),
  type: 'radio',
  isLocal: true,
  group: categoryLevels(),
});

/** Categories hold goods sold by the piece and by weight, so their sums have decimals. */
const columns = (isGraded: boolean) =>
  goodsMeasures({ isGraded }).map((column) => (isQuantity(column) ? { ...column, precision: 2 } : column));

function Categories(props: ScreenProps<Params>) {
  const usual: ReportParams = useDefaultPreferFilter('analysisGoods', { level: 0, type: 'branch' });
  const [filters, setFilters] = useState(usual);
  const [way, setWay] = useState<Entered[]>([]);
  const [query, setQuery] = useState<ShownReport>();
  const known = useLoad(getAllCategories, []);
  const parent = way.at(-1);
  const { type } = filters;
  const level = Number(filters.level);

  /** Starts the list again with the currently shown query. */
  const go = (next: Entered[], to: number, shown: ShownReport) => {
    setWay(next);
    setFilters({ ...filters, level: to });
    setQuery(shown);
  };
  const { run: press } = useRequest(
    async (row: GroupRow, shown: ShownReport) => {
      const categories = known.data ?? (await getAllCategories());
      const codes = findCategoriesAndSubcategories(categories, row.key);
      if (row.key && type !== 'branch' && type !== 'item' && codes.length > 1)
        return go([...way, { label: row.label, codes }], level + 1, shown);
      // Goods above the chosen level have no category there.
      const above = parent && categoriesAbove(categories, level, parent.codes);
      const withoutKey = above ? { filterItemCategoryCodes: above } : { isTopLevel: 'TRUE', categoryLevel: level };
      const narrows = () => ({ filterItemCategoryCodes: codes });
      const opened = await reportWithin(shown, { ...categoryRows(), narrows, withoutKey }, row);
      const title = (!row.key && parent?.label) || row.label;
      const link = row.key && type === 'item' ? 'branches-deep' : 'branches';
      return props.navigation.push(`report/goods-report/${link}`, { ...opened, title });
    },
    { toast: known.data ? false : undefined },
  );
  return (
    <GoodsList
      key={way.length}
      {...props}
      route={{ ...props.route, params: query ?? props.route.params }}
      query={{ sort: query?.sort }}
      report={{
        columns: columns(isByGrade(props.route.params.otherParams)),
        filters: [levelFilter(), drillFilter()],
        filterValues: usual,
        chosenFilters: filters,
      }}
      group={categoryRows({
        params: { categoryLevel: level, filterItemCategoryCodes: parent?.codes },
        search: { placeholder: $t({ defaultMessage: '输入类别名称搜索' }) },
        // On the top level every product has a category.
        withoutKey: level > 0 ? {} : undefined,
        onPress: (row, shown) => void press(row, shown),
      })}
      onFilters={setFilters}
      over={(shown) => parent && <UpButton onPress={() => go(way.slice(0, -1), Math.max(0, level - 1), shown)} />}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/categories',
  component: Categories,
  options: () => ({ title: categoryRows().title }),
});
