import dayjs from 'dayjs';
import { area, Refusal, takes } from '../area';
import type { Fields } from '../documents';
import type { World } from '../world';

const CENTRE = ['systemBookCode', 'dcBranchNum'] as const;
const CLIENTS = [...CENTRE, 'outClientNums', 'dateFrom', 'dateTo', 'dateType'] as const;

const COMPANIES = ['顺达冷链', '城际速运', '老周车队'].map((transportCompanyName, i) => ({
  transportCompanyNum: 61 + i,
  transportCompanyName,
}));
const WAVES = ['早班 06:00-08:00', '午班 11:00-13:00', '晚班 17:00-19:00'];

/** Three orders for each requested store, audited this morning. */
function bookOrdersOf(world: World, branchNum: number): Fields[] {
  const key = `bookOrders/${branchNum}`;
  const branch = world.branches.find((each) => each.branchNum === branchNum);
  if (!world.kept.has(key))
    world.kept.set(
      key,
      [0, 1, 2].map((i) => ({
        outWarehouseBookOrderFid: `CK${branchNum}${String(i + 1).padStart(4, '0')}`,
        outOrderFid: `PS${branchNum}${String(i + 1).padStart(4, '0')}`,
        clientNum: 7000 + branchNum,
        clientName: branch?.branchName,
        clientType: '门店',
        itemSku: 6 + i * 4,
        useQty: 20 + i * 15,
        itemVolume: 1_250_000 * (i + 1),
        hasWavePlan: false,
      })),
    );
  return world.kept.get(key) as Fields[];
}

/** Appointments, one of which has its car for each store. */
function appointmentsOf(world: World): Fields[] {
  if (!world.kept.has('appointments'))
    world.kept.set(
      'appointments',
      world.branches.map(({ branchNum }, i) => ({
        deliveryAppointmentOrderFid: `YY${branchNum}0001`,
        outClientNum: branchNum,
        itemSku: 12,
        itemQty: 48,
        itemVolume: 3_600_000,
        transportCompanyName: COMPANIES[0]!.transportCompanyName,
        appointTime: dayjs(world.clock()).format('YYYY-MM-DD 00:00:00'),
        carpoolingType: '不拼车',
        carNo: `浙A·${8001 + i}`,
        driverName: world.drivers[i % 3]!.personnelName,
        driverPhone: world.drivers[i % 3]!.personnelPhone,
        deliverTime: dayjs(world.clock()).format('YYYY-MM-DD 06:30:00'),
      })),
    );
  return world.kept.get('appointments') as Fields[];
}

const total = (rows: Fields[], field: string): number => rows.reduce((sum: number, row) => sum + (row[field] ?? 0), 0);

const save = takes(
  [
    ...CENTRE,
    'bizday',
    'appointTime',
    'transportCompanyNum',
    'transportCompanyName',
    'memo',
    'creator',
    'updateUser',
    'auditor',
    'carpoolingType',
    'carpoolingCode',
    'limitName',
    {
      deliveryAppointmentOrderDetailList: [
        ...CENTRE,
        'bizday',
        'outWarehouseBookOrderFid',
        'outOrderFid',
        'clientNum',
        'clientName',
        'clientType',
        'itemSku',
        'itemQty',
        'itemVolume',
        'hasWavePlan',
      ],
    },
  ],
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
      [...CLIENTS, 'outOrderFid', 'hasWavePlan', 'orderValidIs', 'hasDeliveryAppoint', 'outState', 'stateName'],
      ({ body }, world) =>
        (body.outClientNums as number[])
          .flatMap((branchNum) => bookOrdersOf(world, branchNum))
          .filter(({ outOrderFid }) => outOrderFid.includes(body.outOrderFid)),
    ),
    'POST std/deliveryAppointmentOrder/list': takes(
      [...CLIENTS, 'deliveryAppointmentOrderFid', 'existCar', 'fetchCarTaskInfo', 'stateCode'],
      ({ body }, world) => ({
        data: appointmentsOf(world)
          .filter(
            ({ outClientNum, carNo, deliveryAppointmentOrderFid }) =>
              body.outClientNums.includes(outClientNum) &&
              !!carNo === body.existCar &&
              deliveryAppointmentOrderFid.includes(body.deliveryAppointmentOrderFid),
          )
          .map(({ outClientNum: _, ...appointment }) => appointment),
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
