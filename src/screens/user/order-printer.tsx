import { at, withinRecord } from '#/components/page/SettingsPage';
import { DevicePage } from '#/devices/bluetooth/DevicePage';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

const OrderPrinter = () => <DevicePage at={withinRecord(at('orderPrinter'), 'device')} androidEnableBLE />;

export const StackScreen = defineScreen({
  name: 'user/order-printer',
  component: OrderPrinter,
  options: { title: $t({ defaultMessage: '单据打印机连接' }) },
});
