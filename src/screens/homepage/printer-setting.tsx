import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { at, choiceRow, type SettingPlace, type SettingRow, SettingsPage } from '#/components/page/SettingsPage';
import { openBluetoothPicker } from '#/devices/bluetooth/openBluetoothPicker';
import { canPrintPictures } from '#/devices/printing/printPictures';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { Preferences } from '#/services/session/preferences';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import {
  findFormats,
  formatQuery,
  type ReportFormatParam,
  reportFormatParamsRead,
} from '#/trade/till/priceTag/priceTagRequestService';

const enabled = at('enableLabelPrinter');

const findOwnFormats = () => findFormats('Tamblo价签打印');

const findWebFormats = async (): Promise<ReportFormatParam[]> =>
  (await reportFormatParamsRead(formatQuery('价签打印')))?.params ?? [];

/** Returns the formats as options, or none while they load. */
const asOptions = (formats?: ReportFormatParam[]): Option<string>[] =>
  formats
    ? [
        { label: $t({ defaultMessage: '请选择' }), value: '' },
        ...formats.map(({ report_id, report_name }) => ({ label: report_name, value: report_id })),
      ]
    : [];

/** The setting with the format of a label kind. Removing the choice removes its entry. */
const formatOf = (kind: keyof Preferences['labelType']): SettingPlace<string> => ({
  read: ({ labelType }) => labelType[kind] ?? '',
  write: (chosen, { labelType: { [kind]: _former, ...others } }) => ({
    labelType: chosen ? { ...others, [kind]: chosen } : others,
  }),
});

/** Sets the printer and the formats of price tags. */
function PrinterSetting() {
  const printer = useSession(({ preferences }) => preferences.printer);
  const { data: formats } = useLoad(findOwnFormats, [], { onError: tellFailure });
  const { data: webFormats } = useLoad(findWebFormats, [], { onError: tellFailure });

  const options = asOptions(formats);
  const hardware: SettingRow[] = [
    choiceRow({
      title: $t({ defaultMessage: '纸张选择' }),
      at: at('printerPaper'),
      options: [
        { label: '60mm * 40mm', value: '60,40' },
        { label: '40mm * 30mm', value: '40,30' },
      ],
    }),
    {
      title: $t({ defaultMessage: '打印机连接' }),
      extra: printer.name,
      onPress: () => openBluetoothPicker('homepage/printer'),
    },
    { title: $t({ defaultMessage: '打印反转' }), at: at('flipPrint') },
  ];
  const manner = choiceRow({
    title: $t({ defaultMessage: '默认价签打印方式' }),
    at: at('priceTagPrintMode'),
    options: [
      { label: $t({ defaultMessage: '便捷价签打印' }), value: 'app' },
      ...(canPrintPictures ? [{ label: $t({ defaultMessage: '网页价签打印' }), value: 'web' }] : []),
    ],
  });
  const looks = [
    choiceRow({ title: $t({ defaultMessage: '便携价签打印' }), at: formatOf('priceTag'), options }),
    canPrintPictures &&
      choiceRow({
        title: $t({ defaultMessage: '网页价签打印' }),
        at: formatOf('webPriceTag'),
        options: asOptions(webFormats),
      }),
    choiceRow({ title: $t({ defaultMessage: '特惠折扣标签打印' }), at: formatOf('packingPrice'), options }),
  ];
  return (
    <SettingsPage
      groups={[
        { rows: [{ title: $t({ defaultMessage: '启用标签打印机' }), at: enabled }] },
        { title: $t({ defaultMessage: '硬件设置' }), needs: enabled, rows: hardware },
        { title: $t({ defaultMessage: '打印方式选择' }), needs: enabled, rows: [manner] },
        { title: $t({ defaultMessage: '打印格式选择' }), needs: enabled, rows: looks },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'homepage/printer-setting',
  component: PrinterSetting,
  options: { title: $t({ defaultMessage: '打印机设置' }) },
});
