import { ScrollView } from 'react-native';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ShiftTable } from '#/trade/stock/carry/stockCarryService';
import { businessDay } from '#/trade/till/deposit/cashierDeposit';

export interface Params {
  shiftTables?: ShiftTable[];
}

/** Shows the till shifts that a branch hasn't uploaded yet. */
const OpenShifts = ({ route }: ScreenProps<Params>) => (
  <Page>
    <ScrollView>
      {route.params?.shiftTables?.map((shift, index) => (
        <InfoCard
          key={`${shift.shiftTableNum}${index}`}
          title={String(shift.shiftTableNum)}
          facts={[[$t({ defaultMessage: '营业日' }), businessDay(shift)]]}
        />
      ))}
    </ScrollView>
  </Page>
);

export const StackScreen = defineScreen<Params>({
  name: 'vio/inventory-business/store-shift',
  component: OpenShifts,
  options: { title: $t({ defaultMessage: '未上传班次' }) },
});
