import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const shop = { branchNum: 11, branchName: '人民路店', centerBranchNum: 2 };

async function choose(row: string, choice: string) {
  await press(row);
  await press(choice);
  await press('确定');
  await arriveAt('wms/delivery-reservation/add');
}

test('a code that is typed stays, and a booking whose reply was lost is made once', async () => {
  const backOffice = createBackOffice();
  await renderApp('wms/delivery-reservation/orders', { below: ['dealer/home'], backOffice, user: shop });
  const [first, second] = await screen.findAllByRole('checkbox', { name: /CK11/ });
  await user.click(first!);
  await user.click(second!);
  let answerNow = () => {};
  const until = new Promise<void>((resolve) => {
    answerNow = resolve;
  });
  backOffice.faults.push({ path: 'generateCarpoolingCode', until, times: 1 });
  await pressButton('预约');
  await arriveAt('wms/delivery-reservation/add');

  await user.click(screen.getByRole('switch', { name: '是否拼车' }));
  await press('拼车方式');
  await press('指定拼车');
  await press('确定');
  const code = (await screen.findByRole('textbox', { name: '拼车码' })) as HTMLInputElement;
  // The field has no default code while the generated one loads, as all stores would share it.
  expect(code.value).toBe('');
  await user.type(code, '0815');
  await choose('点击选择预约波次', '午班 11:00-13:00');
  await choose('点击选择货运公司', '顺达冷链');
  answerNow();
  await waitFor(() =>
    expect(backOffice.requests.some(({ path }) => path.endsWith('generateCarpoolingCode'))).toBe(true),
  );
  expect(code.value).toBe('0815');

  backOffice.faults.push({ path: 'deliveryAppointmentOrder/saveAndAudit', drop: 'reply', times: 1 });
  await press('保存');
  await arriveAt('common/result');
  const saves = backOffice.requests.filter(({ path }) => path.endsWith('saveAndAudit'));
  expect(saves.map(({ body }) => body)).toMatchObject([
    {
      carpoolingType: '指定拼车',
      carpoolingCode: '0815',
      limitName: '午班 11:00-13:00',
      deliveryAppointmentOrderDetailList: [{ itemQty: 20 }, { itemQty: 35 }],
    },
  ]);
});

test('each list asks in its own words; a code that could not be made is none', async () => {
  const backOffice = createBackOffice();
  await renderApp('wms/delivery-reservation/orders', { below: ['dealer/home'], backOffice, user: shop });
  await screen.findAllByRole('checkbox', { name: /CK11/ });
  await press('已派车');
  await screen.findByText(/车牌号:浙A/);
  expect(backOffice.requests.at(-1)!.body).toMatchObject({
    dateType: '预约日期',
    existCar: true,
    stateCode: [],
    outClientNums: [11],
    dcBranchNum: 2,
  });
  expect(screen.queryByRole('button', { name: '预约' })).toBeNull();

  await press('待预约');
  await user.click((await screen.findAllByRole('checkbox', { name: /CK11/ }))[0]!);
  backOffice.faults.push({ path: 'generateCarpoolingCode', drop: 'request', times: 1 });
  await pressButton('预约');
  await answer('网络连接异常，请检查网络');
  await user.click(screen.getByRole('switch', { name: '是否拼车' }));
  await press('拼车方式');
  await press('指定拼车');
  await press('确定');
  await choose('点击选择预约波次', '早班 06:00-08:00');
  await choose('点击选择货运公司', '顺达冷链');
  await press('保存');
  await answer('请输入4位拼车码');
});
