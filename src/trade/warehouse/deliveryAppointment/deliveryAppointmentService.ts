import { afterLook } from '#/documents/takeOnce';
import { backOffice } from '#/services/http/calls';
import type { Warehouse } from '#/trade/warehouse/warehouse';

const wms = backOffice('/vireon-wms/v1/wms', 'data');

/** The amount of goods in an order. */
interface Load {
  /** The number of different products. */
  itemSku?: number;
  /** In cubic centimetres. */
  itemVolume?: number;
}

/** An order that waits for delivery from the centre. */
export interface OutWarehouseBookOrder extends Load {
  outWarehouseBookOrderFid: string;
  /** The number of its outbound order. */
  outOrderFid: string;
  clientNum: number;
  clientName: string;
  clientType: string;
  /** The number of pieces. */
  useQty: number;
  hasWavePlan?: boolean;
}

interface ClientQuery extends Warehouse {
  outClientNums: number[];
  /** "YYYY-MM-DD HH:mm:ss" */
  dateFrom: string;
  dateTo: string;
  /** Such as "审核日期". */
  dateType: string;
}

export interface BookOrderQuery extends ClientQuery {
  outOrderFid: string;
}
interface Waiting {
  hasWavePlan: false;
  orderValidIs: true;
  hasDeliveryAppoint: false;
  outState: '未出库';
  stateName: '审核';
}
const findBookOrders = wms.postList<OutWarehouseBookOrder, BookOrderQuery & Waiting>('/std/outWarehouseBookOrder/list');
/** Returns audited orders without an appointment. */
export const getOrdersToAppoint = (query: BookOrderQuery) =>
  findBookOrders({
    ...query,
    hasWavePlan: false,
    orderValidIs: true,
    hasDeliveryAppoint: false,
    outState: '未出库',
    stateName: '审核',
  });

export type CarpoolingType = '不拼车' | '随机拼车' | '指定拼车';

/** A saved appointment. The car is absent until one is assigned. */
export interface DeliveryAppointment extends Load {
  deliveryAppointmentOrderFid: string;
  itemQty?: number;
  transportCompanyName?: string;
  appointTime?: string;
  carpoolingType?: CarpoolingType;
  carNo?: string;
  driverName?: string;
  driverPhone?: string;
  deliverTime?: string;
}

interface AppointmentQuery extends ClientQuery {
  deliveryAppointmentOrderFid: string;
  existCar: boolean;
  fetchCarTaskInfo: boolean;
  stateCode: number[];
}
const findAppointments = wms.post<{ data?: DeliveryAppointment[] } | undefined, AppointmentQuery>(
  '/std/deliveryAppointmentOrder/list',
);
export const deliveryAppointmentOrderList = async (query: AppointmentQuery): Promise<DeliveryAppointment[]> =>
  (await findAppointments(query))?.data ?? [];

interface AppointmentDetail extends Warehouse, Load {
  bizday: string;
  outWarehouseBookOrderFid: string;
  outOrderFid: string;
  clientNum: number;
  clientName: string;
  clientType: string;
  itemQty: number;
  hasWavePlan?: boolean;
}

/** A new appointment, which is saved and audited at once. */
export interface AppointmentForm extends Warehouse {
  /** "YYYYMMDD" */
  bizday: string;
  /** The start of the day, "YYYY-MM-DD HH:mm:ss". */
  appointTime: string;
  transportCompanyNum: number;
  transportCompanyName: string;
  memo: string;
  creator: string;
  updateUser: string;
  auditor: string;
  carpoolingType: CarpoolingType;
  /** Empty unless the truck is shared by a code. */
  carpoolingCode: string;
  /** The name of the wave. */
  limitName: string;
  deliveryAppointmentOrderDetailList: AppointmentDetail[];
}
const numbersIn = ({ deliveryAppointmentOrderDetailList: orders }: AppointmentForm): string[] =>
  orders.map(({ outWarehouseBookOrderFid }) => outWarehouseBookOrderFid);
const save = wms.post<unknown, AppointmentForm>('/std/deliveryAppointmentOrder/saveAndAudit');

interface Appointing {
  form: AppointmentForm;
  /** The query that finds the orders while they have no appointment. */
  waiting?: BookOrderQuery;
}
/** Saves an appointment. After a lost reply it is recognised by its orders, even if the wave or company was changed. */
export const deliveryAppointmentOrderSaveAndAudit = afterLook({
  name: 'deliveryAppointment',
  about: ({ form }: Appointing) => numbersIn(form).join(),
  call: ({ form }) => save(form),
  look: async ({ form, waiting }) => {
    if (!waiting) return false;
    const left = new Set((await getOrdersToAppoint(waiting)).map(({ outWarehouseBookOrderFid: fid }) => fid));
    return !numbersIn(form).some((fid) => left.has(fid));
  },
});

/** A period of the day in which trucks can be booked. */
export interface AppointmentWave {
  limitName: string;
}
export const fetchCanAppointmentLimit = wms.postList<
  AppointmentWave,
  Warehouse & { keyword: string; dateFrom: string; dateTo: string }
>('/std/deliveryAppointmentOrder/fetchCanAppointmentLimit');

/** Returns a new code for sharing a truck. */
export const generateCode = wms.post<string | number | undefined, Warehouse>(
  '/std/deliveryAppointmentOrder/generateCarpoolingCode',
);

export interface TransportCompany {
  transportCompanyNum: number;
  transportCompanyName: string;
}
export const transportCompanyList = wms.getList<TransportCompany, Warehouse & { keyword: string }>(
  '/transportCompany/list',
);
