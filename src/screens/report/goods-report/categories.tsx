import { useState } from 'react';
import { useDefaultPreferFilter } from '#/components/hooks/useDefaultPreferFilter';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { GoodsAnalysisList } from '#/screens/report/goods-report/GoodsAnalysisList';
import {
  categoryRows,
  drillFilter,
  type GoodsReportParams,
  goodsReportRight,
} from '#/screens/report/goods-report/goodsAnalysis';
import { UpButton } from '#/screens/report/goods-report/UpButton';
import { useGoodsAnalysis } from '#/screens/report/goods-report/useGoodsAnalysis';
import { categoriesAbove, findCategoriesAndSubcategories } from '#/services/goods/categoryTree';
import { getAllCategories } from '#/services/goods/goodsService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { categoryLevels } from '#/trade/report/categoryLevels';
import { goodsMeasures } from '#/trade/report/goodsMeasures';
import { withReportRight } from '#/trade/report/ReportRight';
import type { GroupRow, ReportFilter, ReportGroup } from '#/trade/report/report';

export type Params = GoodsReportParams;

/** A category that the user has gone into, with the codes of all below it. */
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

/** Goods of a category are sold by the piece and by weight: their sum has decimals. */
const columns = () =>
  goodsMeasures().map((column) => (column.key === 'totalParentAmount' ? { ...column, precision: 2 } : column));

function Categories(props: ScreenProps<Params>) {
  const analysis = useGoodsAnalysis({
    ...props,
    columns: columns(),
    filters: [levelFilter(), drillFilter()],
    values: useDefaultPreferFilter('analysisGoods', { level: 0, type: 'branch' }),
  });
  const type = analysis.values.type;
  const level = Number(analysis.values.level);
  const [way, setWay] = useState<Entered[]>([]);
  const parent = way.at(-1);
  const known = useLoad(getAllCategories, []);

  const group: ReportGroup = {
    ...categoryRows(),
    // Goods that lie above the level have no category there. On the top level there are none.
    withoutKey: level > 0 ? { isTopLevel: 'TRUE', categoryLevel: level } : undefined,
  };
  const { run: press } = useRequest(
    async (row: GroupRow) => {
      const categories = known.data ?? (await getAllCategories());
      if (row.key === '') {
        const above = parent && categoriesAbove(categories, level, parent.codes);
        const withoutKey = above ? { filterItemCategoryCodes: above } : group.withoutKey;
        return analysis.open('report/goods-report/branches', { ...group, withoutKey }, row, {
          title: parent?.label ?? row.label,
        });
      }
      const codes = findCategoriesAndSubcategories(categories, row.key);
      const isEntered = type !== 'branch' && type !== 'item' && codes.length > 1;
      if (isEntered) {
        setWay([...way, { label: row.label, codes }]);
        analysis.setValues({ level: level + 1 });
        return;
      }
      const narrows = () => ({ filterItemCategoryCodes: codes });
      const link = type === 'item' ? 'branches-deep' : 'branches';
      return analysis.open(`report/goods-report/${link}`, { ...group, narrows }, row);
    },
    { toast: known.data ? false : undefined },
  );
  const leave = () => {
    setWay(way.slice(0, -1));
    analysis.setValues({ level: Math.max(0, level - 1) });
  };
  return (
    <>
      <GoodsAnalysisList
        analysis={analysis}
        group={group}
        params={{ categoryLevel: level, filterItemCategoryCodes: parent?.codes }}
        search={{ placeholder: $t({ defaultMessage: '输入类别名称搜索' }) }}
        onPress={(row) => void press(row)}
      />
      {parent && <UpButton onPress={leave} />}
    </>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'report/goods-report/categories',
  component: withReportRight(goodsReportRight, Categories),
  options: () => ({ title: categoryRows().title }),
});
