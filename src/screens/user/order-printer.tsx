import { at, within } from '#/components/SettingsPage';
import { DevicePage } from '#/devices/bluetooth/DevicePage';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';

const OrderPrinter = () => <DevicePage at={within(at('orderPrinter'), 'device')} androidEnableBLE />;

export const StackScreen = defineScreen({
  name: 'user/order-printer',
  component: OrderPrinter,
  options: { title: $t({ defaultMessage: '单据打印机连接' }) },
});
