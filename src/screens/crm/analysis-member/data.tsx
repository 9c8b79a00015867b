import { MemberTotals } from '#/screens/crm/analysis-member/MemberTotals';
import { memberAnalysis } from '#/screens/crm/analysis-member/memberAnalysis';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';

function MemberAnalysis({ navigation }: ScreenProps) {
  const seesTotals = useMay('会员数据分析');
  return (
    <DataScreen
      navigation={navigation}
      report={memberAnalysis($t({ defaultMessage: '门店分组' }), $t({ defaultMessage: '日期分组' }))}
      dateField="date"
      enableTime
      more="crm/analysis-member/detail"
      top={({ branches }) => seesTotals && <MemberTotals branches={branches} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'crm/analysis-member/data',
  component: MemberAnalysis,
  options: { title: $t({ defaultMessage: '会员分析' }) },
});
