import { wholesale } from '#/screens/report/wholesale-report/wholesale';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import { byBranch, byGoods } from '#/trade/report/groups';
import type { ReportGroup, ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

const groups = (): ReportGroup[] => [
  { key: 'clientFid', title: $t({ defaultMessage: '客户明细' }), primaryKey: 'clientFid', labelKey: 'clientName' },
  {
    key: 'categoryCode',
    title: $t({ defaultMessage: '类别明细' }),
    primaryKey: 'categoryCode',
    labelKey: 'categoryName',
  },
  byGoods({ key: 'itemNum', title: $t({ defaultMessage: '商品明细' }) }),
  byBranch(),
  { key: 'department', title: $t({ defaultMessage: '部门明细' }), primaryKey: 'department', labelKey: 'department' },
];

/** Shows wholesale figures by client, goods and branch. */
const WholesaleDetail = (props: ScreenProps<Params>) => (
  <DetailScreen {...props} report={wholesale(groups())} hasFilter={false} />
);

export const StackScreen = defineScreen<Params>({
  name: 'report/wholesale-report/detail',
  component: WholesaleDetail,
  options: { title: $t({ defaultMessage: '批发明细' }) },
});
