import { at } from '#/components/page/SettingsPage';
import { DevicePage } from '#/devices/bluetooth/DevicePage';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

const Printer = () => <DevicePage at={at('printer')} />;

export const StackScreen = defineScreen({
  name: 'homepage/printer',
  component: Printer,
  options: { title: $t({ defaultMessage: '打印机设置' }) },
});
