import { screen } from '@testing-library/react';
import dayjs from 'dayjs';
import { yuanText } from '#/services/numbers/moneyText';
import { difference, sum } from '#/services/numbers/round';
import { linesOfReport, withHandedIn } from '#/trade/till/deposit/cashierDeposit';
import { shiftsIn, takingsIn } from '#backoffice/areas/shifts';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { salesOn } from '#backoffice/sales';
import { answer, arriveAt, onDay, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

// By ten the late shifts haven't begun, so the first page also has yesterday's.
beforeEach(() => onDay('2026-12-24'));

const lineOf = ({ details }: Fields, type: string): Fields | undefined =>
  details.find(({ shiftTablePaymentType }: Fields) => shiftTablePaymentType === type);

/** The cash that the tills have recorded. */
const cashIn = (shift: Fields): number => new Map(takingsIn(shift)).get('现金')!;

/** Opens a shift that nobody has counted, for a user with these rights. */
async function openShift(privileges: string[], backOffice = createBackOffice()) {
  await renderApp('payment-counter/orders', { backOffice, user: { privileges, userId: 7002 } });
  await pressButton(/待审核.*小林.*人民路店/);
  await arriveAt('payment-counter/order');
  const field = await screen.findByLabelText<HTMLInputElement>('现金实收金额');
  const shift = shiftsIn(backOffice.world).findLast(
    ({ branchNum, shiftTableNum, shiftTableStatus }) => branchNum === 11 && shiftTableNum === 3 && !shiftTableStatus,
  )!;
  return { backOffice, field, shift };
}

test('a cashier sees own shifts only, hands in cash, and no figure of the tills', async () => {
  const { backOffice, field, shift } = await openShift([]);
  expect(screen.queryByText('钱磊')).toBeNull();
  expect(screen.queryByText('系统金额')).toBeNull();
  expect(screen.queryByText('审核')).toBeNull();
  await user.clear(field);
  await user.type(field, '1300.5');
  backOffice.faults.push({ path: 'shiftTale/audit', drop: 'reply', times: 1 });
  await press('保存');
  await answer('请确认是否保存缴款单');
  await answer(/网络连接异常/);
  await press('保存');
  await answer('请确认是否保存缴款单');
  await arriveAt('common/result');
  expect(shift.shiftTableStatus).toBe(0);
  // All payment types but coupons are stored.
  expect(lineOf(shift, '消费券')).toBeUndefined();
  expect(lineOf(shift, '现金')).toMatchObject({
    shiftTablePaymentMoney: 1300.5,
    shiftTablePaymentDiffMoney: difference(1300.5, cashIn(shift)),
  });
});

test('a corrected amount replaces an own save without a reply, but not what a colleague has changed', async () => {
  const { backOffice, field, shift } = await openShift([]);
  const save = async (amount: string) => {
    await user.clear(field);
    await user.type(field, amount);
    await press('保存');
    await answer('请确认是否保存缴款单');
  };
  backOffice.faults.push({ path: 'shiftTale/audit', drop: 'reply', times: 1 });
  await save('1300');
  await answer(/网络连接异常/);
  const own = shift.details;
  shift.details = [{ shiftTablePaymentType: '现金', shiftTablePaymentMoney: 5 }];
  await save('1200');
  await answer('缴款单已被修改，请返回后重新打开');
  shift.details = own;
  await save('1100');
  await arriveAt('common/result');
  expect(lineOf(shift, '现金')).toMatchObject({ shiftTablePaymentMoney: 1100 });
});

test('an auditor types nothing, and overwrites nothing that was handed in meanwhile', async () => {
  const rights = ['审核收银缴款单(零售)', '查看缴款单系统金额(零售)'];
  const { backOffice, field, shift } = await openShift(rights);
  expect(field.readOnly || field.disabled).toBe(true);
  expect(screen.getByText('系统金额')).toBeTruthy();
  const handedIn = [{ shiftTablePaymentType: '现金', shiftTablePaymentMoney: 5 }];
  shift.details = handedIn;
  await press('审核');
  await screen.findByText('没有录入实收金额');
  // Payment types that aren't counted here don't add to the difference.
  await screen.findByText(`与系统金额相差${yuanText(-cashIn(shift))}`);
  await answer('请确认是否提交缴款单');
  await answer('缴款单已被修改，请返回后重新打开');
  expect(shift).toMatchObject({ shiftTableStatus: 0, details: handedIn });
  shift.details = [];
  backOffice.faults.push({ path: 'shiftTale/audit', drop: 'reply', times: 1 });
  await press('审核');
  await answer('请确认是否提交缴款单');
  await arriveAt('common/result');
  expect(shift.shiftTableStatus).toBe(1);
});

test('what a colleague has audited meanwhile is shown as it stands', async () => {
  const { field, shift } = await openShift([]);
  await user.clear(field);
  await user.type(field, '7');
  const details = [{ shiftTablePaymentType: '现金', shiftTablePaymentMoney: 5 }];
  Object.assign(shift, { shiftTableStatus: 1, details });
  await press('保存');
  await answer('请确认是否保存缴款单');
  await answer('缴款单已审核');
  await screen.findByDisplayValue('5');
  expect(screen.queryByText('保存')).toBeNull();
  expect(shift.details).toEqual(details);
});

test('a shift begins with what its report knows', () => {
  const table = { header: ['money', 'money&payType=', 'money&payType=现金', 'money&payType=微信'], summary: [] };
  expect(linesOfReport({ ...table, rows: [] })).toEqual([]);
  const [cash, phone] = linesOfReport({ ...table, rows: [[9, 1, '100.1', null]] });
  expect(cash).toMatchObject({ shiftTablePaymentType: '现金', shiftTablePaymentDiffMoney: -100.1 });
  expect(phone).toMatchObject({ shiftTablePaymentOriMoney: 0, shiftTablePaymentDiffMoney: 0 });
  expect(withHandedIn(cash!, 120.5).shiftTablePaymentDiffMoney).toBe(20.4);
});

test('the shifts of a shop and day add up to its sales', () => {
  const day = dayjs().subtract(1, 'day');
  const shifts = [1, 2, 3].map((shiftTableNum) =>
    takingsIn({ branchNum: 11, shiftTableBizday: day.format('YYYYMMDD'), shiftTableNum }),
  );
  const { saleMoney, 消费券, 券售价 } = salesOn(11, day);
  expect(sum(shifts.flat().map(([, money]) => money))).toBe(sum([saleMoney, 消费券, 券售价]));
});

test('a shift that has ended since can be handed in, and the next one has begun', () => {
  let hour = 10;
  const { world } = createBackOffice({ now: () => new Date(`2026-12-24 ${hour}:00:00`).getTime() });
  const today = () =>
    shiftsIn(world)
      .filter(({ branchNum, shiftTableBizday }) => branchNum === 11 && shiftTableBizday === '20261224')
      .map(({ shiftTableNum, shiftTableEnd }) => [shiftTableNum, !!shiftTableEnd]);
  expect(today()).toHaveLength(2);
  hour = 15;
  expect(today().sort()).toEqual([
    [1, true],
    [2, false],
    [3, true],
  ]);
});
