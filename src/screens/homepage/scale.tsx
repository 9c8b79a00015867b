import { at } from '#/components/page/SettingsPage';
import { DevicePage } from '#/devices/bluetooth/DevicePage';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

const Scale = () => <DevicePage at={at('scale')} />;

export const StackScreen = defineScreen({
  name: 'homepage/scale',
  component: Scale,
  options: { title: $t({ defaultMessage: '蓝牙磅秤选择' }) },
});
