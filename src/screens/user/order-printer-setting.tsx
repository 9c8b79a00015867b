import { at, choiceRow, type SettingPlace, SettingsPage, withinRecord } from '#/components/page/SettingsPage';
import { openBluetoothPicker } from '#/devices/bluetooth/openBluetoothPicker';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

const orderPrinter = at('orderPrinter');
const enabled = withinRecord(orderPrinter, 'enable');

const stored = withinRecord(orderPrinter, 'paper');
/** Older records have no width. */
const paper: SettingPlace<number> = { ...stored, read: (preferences) => stored.read(preferences) ?? 58 };
const papers = [58, 80].map((width) => ({ label: `${width}mm`, value: width }));

/** Sets the printer of documents. If it is off, the built-in printer is used. */
function OrderPrinterSetting() {
  const printer = useSession(({ preferences }) => preferences.orderPrinter.device);
  return (
    <SettingsPage
      groups={[
        { rows: [{ title: $t({ defaultMessage: '启用单据打印机' }), at: enabled }] },
        {
          title: $t({ defaultMessage: '硬件设置' }),
          needs: enabled,
          rows: [
            {
              title: $t({ defaultMessage: '打印机连接' }),
              extra: printer.name,
              onPress: () => openBluetoothPicker('user/order-printer'),
            },
            choiceRow({ title: $t({ defaultMessage: '纸张格式' }), at: paper, options: papers }),
          ],
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'user/order-printer-setting',
  component: OrderPrinterSetting,
  options: { title: $t({ defaultMessage: '单据打印机设置' }) },
});
