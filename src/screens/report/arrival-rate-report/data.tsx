import { arrivals, WITHOUT_GOODS } from '#/screens/report/arrival-rate-report/arrival';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { DataScreen } from '#/trade/report/DataScreen';
import { byGoods } from '#/trade/report/groups';

/** Shows the arrived part of the goods that branches have ordered. */
const Arrivals = ({ navigation }: ScreenProps) => (
  <DataScreen
    navigation={navigation}
    report={arrivals([byGoods({ params: { itemEnName: 'VISIBLE', summary: '商品' } })])}
    dateField="date"
    chartParams={{ ...WITHOUT_GOODS, summary: '日期' }}
    heading={(_, active) => `${active?.name}(TOP10)`}
    rows={{ medals: true }}
    hasFilter={false}
    more="report/arrival-rate-report/goods"
  />
);

export const StackScreen = defineScreen({
  name: 'report/arrival-rate-report/data',
  component: Arrivals,
  options: { title: $t({ defaultMessage: '到货率分析' }) },
});
