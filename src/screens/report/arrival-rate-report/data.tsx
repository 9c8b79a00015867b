import {
  ARRIVALS,
  arrivalColumns,
  arrivalQuantities,
  arrivalRight,
  WITHOUT_GOODS,
} from '#/screens/report/arrival-rate-report/arrival';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { Analysis } from '#/trade/report/Analysis';
import { goodsLabel } from '#/trade/report/groups';
import { withReportRight } from '#/trade/report/ReportRight';

const TOP = 10;

/** How much of what the branches have asked for has arrived. */
const Arrivals = ({ navigation }: ScreenProps) => (
  <Analysis
    report={ARRIVALS}
    along="date"
    types={arrivalQuantities()}
    params={{ ...WITHOUT_GOODS, summary: '日期' }}
    topColumns={arrivalColumns()}
    topLists={({ key, name }, query) => [
      {
        title: `${name}(TOP${TOP})`,
        report: ARRIVALS,
        query: ['itemNum', 'itemName', 'itemEnName', ...arrivalColumns().map((column) => column.key)],
        limit: TOP,
        sortable: true,
        params: { summary: '商品', sortField: key, sortType: 'DESC' },
        formatter: (value, place, [, , itemEnName]) => (place === 1 ? goodsLabel(value, { itemEnName }) : value),
        more: () => navigation.navigate('report/arrival-rate-report/goods', query),
      },
    ]}
  />
);

export const StackScreen = defineScreen({
  name: 'report/arrival-rate-report/data',
  component: withReportRight(arrivalRight, Arrivals),
  options: () => ({ title: $t({ defaultMessage: '到货率分析' }) }),
});
