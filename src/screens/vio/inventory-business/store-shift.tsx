import { ScrollView } from 'react-native';
import { Page } from '#/components/page/Page';
import { InfoCard } from '#/documents/InfoCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ShiftTable } from '#/trade/stock/carry/stockCarryService';

export interface Params {
  shiftTables?: ShiftTable[];
}

/** Shifts of tills that a branch hasn't uploaded yet. */
const OpenShifts = ({ route }: ScreenProps<Params>) => (
  <Page>
    <ScrollView>
      {route.params?.shiftTables?.map(({ shiftTableNum, shiftTableBizday }, index) => (
        <InfoCard
          key={`${shiftTableNum}${index}`}
          title={String(shiftTableNum)}
          facts={[[$t({ defaultMessage: '营业日' }), shiftTableBizday]]}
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
