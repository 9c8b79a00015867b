import { ScrollView } from 'react-native';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ApplicationFields } from '#/trade/goods/companyApplication/application';

export interface Params {
  item: ApplicationFields;
}

/** Shows who has applied for the goods, and who has decided about them. */
function AuditDetails({ route }: ScreenProps<Params>) {
  const { apply_creator, apply_create_time, apply_auditor, apply_auditor_time, memo } = route.params?.item ?? {};
  return (
    <Page>
      <ScrollView>
        <InfoCard
          facts={[
            [$t({ defaultMessage: '申请人' }), apply_creator],
            [$t({ defaultMessage: '申请时间' }), apply_create_time],
            [$t({ defaultMessage: '审核人' }), apply_auditor],
            [$t({ defaultMessage: '审核时间' }), apply_auditor_time],
            [$t({ defaultMessage: '驳回原因' }), memo],
          ]}
        />
      </ScrollView>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/new-product-application/audit-details',
  component: AuditDetails,
  options: { title: $t({ defaultMessage: '新品申请' }) },
});
