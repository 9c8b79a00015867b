import {
  type AppointmentDraft,
  appointmentOf,
  cubicMetres,
  missingInAppointment,
  newAppointment,
  withDay,
} from '#/trade/warehouse/deliveryAppointment/appointment';
import { openBackOffice } from '#test/tradeOffice';
import { speakChinese } from '#test/wire';

beforeAll(speakChinese);
beforeEach(() => void openBackOffice());

const wave = { limitName: '早班' };
const company = { transportCompanyNum: 61, transportCompanyName: '顺达冷链' };
const order = {
  outWarehouseBookOrderFid: 'CK1',
  outOrderFid: 'PS1',
  clientNum: 7011,
  clientName: '人民路店',
  clientType: '门店',
  itemSku: 6,
  useQty: 20,
  itemVolume: 1_250_000,
};
const byCode: Partial<AppointmentDraft> = { sharesTruck: true, carpoolingType: '指定拼车' };

test.each<[Partial<AppointmentDraft>, string | undefined]>([
  [{}, '请选择预约波次'],
  [{ company }, '请选择预约波次'],
  [{ wave }, '请选择货运公司'],
  [{ wave, company }, undefined],
  [{ wave, company, ...byCode }, '请输入4位拼车码'],
  [{ wave, company, ...byCode, carpoolingCode: '123' }, '请输入4位拼车码'],
  [{ wave, company, ...byCode, carpoolingCode: '0123' }, undefined],
  [{ wave, company, ...byCode, carpoolingCode: '', sharesTruck: false }, undefined],
  [{ wave, company, sharesTruck: true }, undefined],
])('%j: %s', (changes, missing) => expect(missingInAppointment({ ...newAppointment(), ...changes })).toBe(missing));

test.each<[Partial<AppointmentDraft>, string, string]>([
  [{ ...byCode, carpoolingCode: '0123' }, '指定拼车', '0123'],
  [{ sharesTruck: true, carpoolingCode: '0123' }, '随机拼车', ''],
  [{ ...byCode, sharesTruck: false, carpoolingCode: '0123' }, '不拼车', ''],
])('%j is sent as %s with the code "%s"', (changes, carpoolingType, carpoolingCode) => {
  const draft = { ...newAppointment(), wave, company, ...changes };
  const orders = [order, { ...order, outWarehouseBookOrderFid: 'CK2', useQty: 35 }];
  expect(appointmentOf(draft, orders)).toMatchObject({
    carpoolingType,
    carpoolingCode,
    appointTime: `${draft.day} 00:00:00`,
    deliveryAppointmentOrderDetailList: [{ itemQty: 20 }, { itemQty: 35 }],
  });
});

test('another day has other waves', () => {
  const draft = { ...newAppointment(), wave };
  expect(withDay(draft, draft.day)).toBe(draft);
  expect(withDay(draft, '2099-01-01').wave).toBeUndefined();
  expect(cubicMetres(2_500_000)).toBe(2.5);
});
