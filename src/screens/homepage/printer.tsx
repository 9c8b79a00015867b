import { at } from '#/components/SettingsPage';
import { DevicePage } from '#/devices/bluetooth/DevicePage';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';

const Printer = () => <DevicePage at={at('printer')} />;

export const StackScreen = defineScreen({
  name: 'homepage/printer',
  component: Printer,
  options: { title: $t({ defaultMessage: '打印机设置' }) },
});
