import dayjs from 'dayjs';
import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useEdited } from '#/components/form/useEdited';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { InputItem } from '#/components/input/InputItem';
import { SwitchItem } from '#/components/input/SwitchItem';
import { List } from '#/components/list/List';
import { Modal } from '#/components/overlay/Modal';
import { tellFailure } from '#/components/overlay/tellFailure';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { pickFrom } from '#/components/picker/pickFrom';
import { showDone } from '#/documents/resultPage';
import { serverNow } from '#/services/http/serverClock';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import {
  type AppointmentDraft,
  appointmentOf,
  centreOfUser,
  missingInAppointment,
  needsCode,
  newAppointment,
  withDay,
} from '#/trade/warehouse/deliveryAppointment/appointment';
import {
  type AppointmentWave,
  type BookOrderQuery,
  deliveryAppointmentOrderSaveAndAudit,
  generateCode,
  type OutWarehouseBookOrder,
  type TransportCompany,
} from '#/trade/warehouse/deliveryAppointment/deliveryAppointmentService';

export interface Params {
  orders?: OutWarehouseBookOrder[];
  /** The query that has found the orders. */
  waiting?: BookOrderQuery;
}

/** The number of days that can be booked ahead. */
const AHEAD = 4;

/** These pickers return a list with one choice or none, or undefined when the user leaves without "确定". */
const pickWave = (day: string) =>
  pickFrom<[AppointmentWave[]]>('wms/delivery-reservation/appointment-wave', {
    dateFrom: `${day} 00:00:00`,
    dateTo: `${day} 23:59:59`,
  });
const pickCompany = (company: TransportCompany | undefined) =>
  pickFrom<[TransportCompany[]]>('wms/delivery-reservation/freight-company', { value: company ? [company] : [] });

interface RowsProps {
  draft: AppointmentDraft;
  change: (changes: Partial<AppointmentDraft>) => void;
}

/** The rows for sharing a truck with other stores. */
function CarpoolRows({ draft, change }: RowsProps) {
  return (
    <>
      <SwitchItem
        title={$t({ defaultMessage: '是否拼车' })}
        value={draft.sharesTruck}
        onValueChange={(sharesTruck) => change({ sharesTruck })}
      />
      {draft.sharesTruck && (
        <PickerItem
          title={$t({ defaultMessage: '拼车方式' })}
          value={draft.carpoolingType}
          data={[
            { value: '随机拼车', label: $t({ defaultMessage: '随机拼车' }) },
            { value: '指定拼车', label: $t({ defaultMessage: '指定拼车' }) },
          ]}
          onChange={(carpoolingType: AppointmentDraft['carpoolingType']) => change({ carpoolingType })}
        />
      )}
      {needsCode(draft) && (
        <InputItem
          title={$t({ defaultMessage: '拼车码' })}
          required
          keyboardType="number-pad"
          maxLength={4}
          selectTextOnFocus
          placeholder={$t({ defaultMessage: '输入4位拼车码' })}
          value={draft.carpoolingCode ?? ''}
          onChangeText={(carpoolingCode) => change({ carpoolingCode })}
        />
      )}
    </>
  );
}

/** Books a truck for orders from the centre. */
function NewAppointment({ navigation, route }: ScreenProps<Params>) {
  const { orders = [], waiting } = route.params ?? {};
  const [entered, setEntered, letGo] = useEdited(newAppointment);
  const change = (changes: Partial<AppointmentDraft>) => setEntered((before) => ({ ...before, ...changes }));
  // The generated code fills the field until the user types, even if it arrives late.
  const { data: generated } = useLoad(() => generateCode(centreOfUser()), [], {
    onError: (error) => navigation.isFocused() && tellFailure(error),
  });
  const draft = { ...entered, carpoolingCode: entered.carpoolingCode ?? generated?.toString() };

  const { run: save } = useRequest(
    () => deliveryAppointmentOrderSaveAndAudit({ form: appointmentOf(draft, orders), waiting }),
    {
      onSuccess() {
        letGo();
        showDone('wms/delivery-reservation/orders');
      },
    },
  );
  const press = () => {
    const missing = missingInAppointment(draft);
    if (missing) Modal.error(missing);
    else void save();
  };

  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>
          <DatePickerItem
            title={$t({ defaultMessage: '预约日期' })}
            required
            mode="date"
            minDate={dayjs(serverNow()).startOf('day')}
            maxDate={dayjs(serverNow()).add(AHEAD, 'day').endOf('day')}
            value={draft.day}
            onChange={(day) => setEntered((before) => withDay(before, day))}
          />
          <PickItem
            title={$t({ defaultMessage: '预约波次' })}
            required
            extra={draft.wave?.limitName}
            placeholder={$t({ defaultMessage: '点击选择预约波次' })}
            pick={() => pickWave(draft.day)}
            onChange={([[wave]]) => change({ wave })}
          />
          <PickItem
            title={$t({ defaultMessage: '货运公司' })}
            required
            extra={draft.company?.transportCompanyName}
            placeholder={$t({ defaultMessage: '点击选择货运公司' })}
            pick={() => pickCompany(draft.company)}
            onChange={([[company]]) => change({ company })}
          />
          <CarpoolRows draft={draft} change={change} />
          <InputItem
            title={$t({ defaultMessage: '备注' })}
            placeholder={$t({ defaultMessage: '填写备注' })}
            maxLength={125}
            selectTextOnFocus
            value={draft.memo}
            onChangeText={(memo) => change({ memo })}
          />
        </List>
      </ScrollView>
      <ConfirmFooter onPress={press}>{$t({ defaultMessage: '保存' })}</ConfirmFooter>
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'wms/delivery-reservation/add',
  component: NewAppointment,
  options: { title: $t({ defaultMessage: '预约详情' }) },
});
