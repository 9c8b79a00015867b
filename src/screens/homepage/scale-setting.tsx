import { Platform } from 'react-native';
import { at, choiceRow, SettingsPage } from '#/components/page/SettingsPage';
import { openBluetoothPicker } from '#/devices/bluetooth/openBluetoothPicker';
import { scaleVendors } from '#/devices/scale/scaleFrames';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

const makers = scaleVendors
  .filter(({ platform }) => (platform as string[]).includes(Platform.OS))
  .map(({ manufacturer }) => ({ label: manufacturer, value: manufacturer }));

const ScaleSetting = () => (
  <SettingsPage
    groups={[
      {
        rows: [
          { title: $t({ defaultMessage: '启用蓝牙磅秤' }), at: at('enableScale') },
          choiceRow({ title: $t({ defaultMessage: '秤类型选择' }), at: at('scaleType'), options: makers }),
          { title: $t({ defaultMessage: '蓝牙磅秤连接' }), onPress: () => openBluetoothPicker('homepage/scale') },
        ],
      },
    ]}
  />
);

export const StackScreen = defineScreen({
  name: 'homepage/scale-setting',
  component: ScaleSetting,
  options: { title: $t({ defaultMessage: '蓝牙磅秤设置' }) },
});
