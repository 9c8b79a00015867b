import { memberAnalysis } from '#/screens/crm/analysis-member/memberAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DetailScreen } from '#/trade/report/DetailScreen';
import type { ShownReport } from '#/trade/report/report';

export type Params = Partial<ShownReport>;

const MemberDetail = (props: ScreenProps<Params>) => <DetailScreen {...props} report={memberAnalysis()} />;

export const StackScreen = defineScreen<Params>({
  name: 'crm/analysis-member/detail',
  component: MemberDetail,
  options: { title: $t({ defaultMessage: '会员分析明细' }) },
});
