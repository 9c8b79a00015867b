import dayjs from 'dayjs';
import { omit } from '#/services/http/pick';
import { area, finds, Refusal, takes } from '../area';
import { before } from '../clock';
import type { Fields } from '../documents';
import { keptList } from '../keptList';
import type { World } from '../world';

const CENTRE = ['systemBookCode', 'dcBranchNum'] as const;
const CLIENTS = [...CENTRE, 'outClientNums', 'dateFrom', 'dateTo', 'dateType'] as const;

const COMPANIES = ['顺达冷链', '城际速运', '老周车队'].map((transportCompanyName, i) => ({
  transportCompanyNum: 61 + i,
  transportCompanyName,
}));
const WAVES = ['早班 06:00-08:00', '午班 11:00-13:00', '晚班 17:00-19:00'];

/** The field with each kind of date by which the lists are filtered. */
const DATES: Record<string, string> = {
  审核日期: 'auditTime',
  配送日期: 'deliveryDate',
  创建日期: 'createTime',
  预约日期: 'appointTime',
};
const isWithin = (row: Fields, { dateType, dateFrom, dateTo }: Fields): boolean => {
  const time = row[DATES[dateType]!];
  return time >= dateFrom && time <= dateTo;
};

/** Three orders for each requested store, audited on the last three days. The newest is for tomorrow, the others for today. */
const bookOrdersOf = (world: World, branchNum: number): Fields[] =>
  keptList(world, `bookOrders/${branchNum}`, () =>
    [0, 1, 2].map((i) => ({
      outWarehouseBookOrderFid: `CK${branchNum}${String(i + 1).padStart(4, '0')}`,
      outOrderFid: `PS${branchNum}${String(i + 1).padStart(4, '0')}`,
      clientNum: 7000 + branchNum,
      clientName: world.branches.find((branch) => branch.branchNum === branchNum)?.branchName,
      clientType: '门店',
      itemSku: 6 + i * 4,
      useQty: 20 + i * 15,
      itemVolume: 1_250_000 * (i + 1),
      hasWavePlan: false,
      auditTime: before(world.clock(), i, '00:10:00'),
      deliveryDate: before(world.clock(), i ? 0 : -1, '00:00:00'),
    })),
  );

/** Two appointments for each store: for today with a car, and for tomorrow without one. */
const appointmentsOf = (world: World): Fields[] =>
  keptList(world, 'appointments', () =>
    world.branches.flatMap(({ branchNum }, i) =>
      [true, false].map((hasCar, place) => ({
        deliveryAppointmentOrderFid: `YY${branchNum}000${place + 1}`,
        outClientNum: branchNum,
        itemSku: 12,
        itemQty: 48,
        itemVolume: 3_600_000,
        transportCompanyName: COMPANIES[place]!.transportCompanyName,
        createTime: before(world.clock(), 1 - place, '00:20:00'),
        appointTime: before(world.clock(), -place, '00:00:00'),
        carpoolingType: '不拼车',
        ...(hasCar && {
          carNo: `浙A·${8001 + i}`,
          driverName: world.drivers[i % 3]!.personnelName,
          driverPhone: world.drivers[i % 3]!.personnelPhone,
          deliverTime: before(world.clock(), 0, '06:30:00'),
        }),
      })),
    ),
  );

const total = (rows: Fields[], field: string): number => rows.reduce((sum: number, row) => sum + (row[field] ?? 0), 0);

const save = takes(
  [
    ...[...CENTRE, 'bizday', 'appointTime', 'transportCompanyNum', 'transportCompanyName', 'memo'],
    ...['creator', 'updateUser', 'auditor', 'carpoolingType', 'carpoolingCode', 'limitName'],
    {
      deliveryAppointmentOrderDetailList: [
        ...[...CENTRE, 'bizday', 'outWarehouseBookOrderFid', 'outOrderFid', 'clientNum'],
        ...['clientName', 'clientType', 'itemSku', 'itemQty', 'itemVolume', 'hasWavePlan'],
      ],
    },
  ] as const,
  ({ body }, world) => {
    const { deliveryAppointmentOrderDetailList: details, ...head } = body;
    if (!details.length) throw new Refusal('请选择出库订单');
    const outClientNum = details[0].clientNum - 7000;
    const waiting = bookOrdersOf(world, outClientNum);
    const isBooked = ({ outWarehouseBookOrderFid: fid }: Fields) =>
      details.some((detail: Fields) => detail.outWarehouseBookOrderFid === fid);
    if (waiting.filter(isBooked).length < details.length) throw new Refusal('出库订单已预约');
    world.kept.set(
      `bookOrders/${outClientNum}`,
      waiting.filter((order) => !isBooked(order)),
    );
    const appointment = {
      ...head,
      outClientNum,
      createTime: world.time(),
      deliveryAppointmentOrderFid: `YY${String(world.issue()).padStart(6, '0')}`,
      itemSku: total(details, 'itemSku'),
      itemQty: total(details, 'itemQty'),
      itemVolume: total(details, 'itemVolume'),
    };
    appointmentsOf(world).unshift(appointment);
  },
);

/** Delivery appointments of trucks for the stores. */
export const appointments = area({
  prefix: '/vireon-wms/v1/wms/',
  payload: 'data',
  calls: {
    'POST std/outWarehouseBookOrder/list': takes(
      [
        ...[...CLIENTS, 'outOrderFid', 'hasWavePlan=false', 'orderValidIs=true'],
        ...['hasDeliveryAppoint=false', 'outState=未出库', 'stateName=审核'],
      ] as const,
      ({ body }, world) =>
        (body.outClientNums as number[])
          .flatMap((branchNum) => bookOrdersOf(world, branchNum))
          .filter((order) => finds(body.outOrderFid, [order.outOrderFid]) && isWithin(order, body))
          .map((order) => omit(order, ['auditTime', 'deliveryDate'])),
    ),
    'POST std/deliveryAppointmentOrder/list': takes(
      [...CLIENTS, 'deliveryAppointmentOrderFid', 'existCar', 'fetchCarTaskInfo', 'stateCode'],
      ({ body }, world) => ({
        data: appointmentsOf(world)
          .filter(
            (appointment) =>
              body.outClientNums.includes(appointment.outClientNum) &&
              !!appointment.carNo === body.existCar &&
              finds(body.deliveryAppointmentOrderFid, [appointment.deliveryAppointmentOrderFid]) &&
              isWithin(appointment, body),
          )
          .map((appointment) => omit(appointment, ['outClientNum', 'createTime'])),
      }),
    ),
    'POST std/deliveryAppointmentOrder/saveAndAudit': save,
    // There is no delivery on Sunday evenings.
    'POST std/deliveryAppointmentOrder/fetchCanAppointmentLimit': takes(
      [...CENTRE, 'keyword', 'dateFrom', 'dateTo'],
      ({ body }) =>
        WAVES.slice(0, dayjs(body.dateFrom).day() === 0 ? 2 : 3)
          .filter((limitName) => limitName.includes(body.keyword))
          .map((limitName) => ({ limitName })),
    ),
    'POST std/deliveryAppointmentOrder/generateCarpoolingCode': takes(CENTRE, (_, world) =>
      String(7000 + world.issue()),
    ),
    'GET transportCompany/list': takes([...CENTRE, 'keyword'], ({ query }) =>
      COMPANIES.filter(({ transportCompanyName }) => transportCompanyName.includes(query.keyword ?? '')),
    ),
  },
});
