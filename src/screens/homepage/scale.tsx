import { at } from '#/components/SettingsPage';
import { DevicePage } from '#/devices/bluetooth/DevicePage';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';

const Scale = () => <DevicePage at={at('scale')} />;

export const StackScreen = defineScreen({
  name: 'homepage/scale',
  component: Scale,
  options: { title: $t({ defaultMessage: '蓝牙磅秤选择' }) },
});
