import dayjs from 'dayjs';
import { serverNow } from '#/services/http/serverClock';
import { quotient, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type {
  AppointmentForm,
  AppointmentWave,
  CarpoolingType,
  OutWarehouseBookOrder,
  TransportCompany,
} from '#/trade/warehouse/deliveryAppointment/deliveryAppointmentService';
import { type Warehouse, warehouseOf } from '#/trade/warehouse/warehouse';

/** The entries of a new appointment. */
export interface AppointmentDraft {
  /** "YYYY-MM-DD" */
  day: string;
  wave?: AppointmentWave;
  company?: TransportCompany;
  sharesTruck: boolean;
  /** The way of sharing the truck, if `sharesTruck` is set. */
  carpoolingType: Exclude<CarpoolingType, '不拼车'>;
  /** The code typed by the user, if any. */
  carpoolingCode?: string;
  memo: string;
}

export const newAppointment = (): AppointmentDraft => ({
  day: dayjs(serverNow()).format('YYYY-MM-DD'),
  sharesTruck: false,
  carpoolingType: '随机拼车',
  memo: '',
});

/** Returns the centre that supplies the user's branch. */
export const centreOfUser = (): Warehouse => warehouseOf(getSession().user.centerBranchNum);

/** Changes the day and clears the wave, as each day has its own waves. */
export const withDay = (draft: AppointmentDraft, day: string): AppointmentDraft =>
  day === draft.day ? draft : { ...draft, day, wave: undefined };

export const needsCode = ({ sharesTruck, carpoolingType }: AppointmentDraft): boolean =>
  sharesTruck && carpoolingType === '指定拼车';

/** Returns the first missing entry as a message. */
export function missingInAppointment(draft: AppointmentDraft): string | undefined {
  if (!draft.wave?.limitName) return $t({ defaultMessage: '请选择预约波次' });
  if (!draft.company) return $t({ defaultMessage: '请选择货运公司' });
  const isWhole = !needsCode(draft) || draft.carpoolingCode?.length === 4;
  return isWhole ? undefined : $t({ defaultMessage: '请输入4位拼车码' });
}

/** Returns the request for an appointment of these orders. All entries must be complete. */
export function appointmentOf(draft: AppointmentDraft, orders: readonly OutWarehouseBookOrder[]): AppointmentForm {
  const { userName } = getSession().user;
  const head = { ...centreOfUser(), bizday: dayjs(serverNow()).format('YYYYMMDD') };
  return {
    ...head,
    appointTime: `${draft.day} 00:00:00`,
    transportCompanyNum: draft.company!.transportCompanyNum,
    transportCompanyName: draft.company!.transportCompanyName,
    memo: draft.memo,
    creator: userName,
    updateUser: userName,
    auditor: userName,
    carpoolingType: draft.sharesTruck ? draft.carpoolingType : '不拼车',
    carpoolingCode: (needsCode(draft) && draft.carpoolingCode) || '',
    limitName: draft.wave!.limitName,
    deliveryAppointmentOrderDetailList: orders.map((order) => ({
      ...head,
      outWarehouseBookOrderFid: order.outWarehouseBookOrderFid,
      outOrderFid: order.outOrderFid,
      clientNum: order.clientNum,
      clientName: order.clientName,
      clientType: order.clientType,
      itemSku: order.itemSku,
      itemQty: order.useQty,
      itemVolume: order.itemVolume,
      hasWavePlan: order.hasWavePlan,
    })),
  };
}

/** Converts cubic centimetres to cubic metres. */
export const cubicMetres = (volume: number | undefined): number => round(quotient(volume || 0, 1_000_000), 2);
