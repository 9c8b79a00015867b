import { TextDecoder } from 'node:util';
import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { demoDevices, paperBluetooth } from '#backoffice/bluetooth';
import { answer, press, scanCode, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const printed: string[] = [];
const bluetooth = paperBluetooth(demoDevices, (_, bytes) =>
  printed.push(new TextDecoder('gbk').decode(new Uint8Array(bytes))),
);
Object.assign(navigator, { bluetooth });

const labels = { printer: { id: 'paper-1', name: '标签打印机', ble: true }, enableLabelPrinter: true, labelType: {} };

test('a label sells one product for less, within what the user may give', async () => {
  const backOffice = createBackOffice();
  const milk = backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
  await renderApp('retail/pos-discount-label/detail', {
    backOffice,
    user: { userMaxDiscountRate: 0.5 },
    state: { preferences: labels as never },
  });
  await screen.findByText('请扫描商品条码或电子秤标签');
  await scanCode(milk.itemBarcode!);
  const rate = await screen.findByLabelText('折扣率');
  expect(document.activeElement).toBe(rate);
  await user.keyboard('40');
  await press('打印');
  await answer(/不允许超过最大折扣率0.5\s最低5.0折/);
  await user.clear(rate);
  await user.type(rate, '80');
  backOffice.faults.push({ path: 'weblog.save', drop: 'request', times: 1 });
  await press('打印');
  await waitFor(() => expect(printed).toHaveLength(1));
  expect(printed[0]).toContain(milk.itemName);
  expect(printed[0]).toMatch(new RegExp(`BARCODE .* 990080${milk.itemBarcode}\\d\r`));
  expect(printed[0]).toContain((milk.itemBranchSalePrice! * 0.8).toFixed(2));
  await screen.findByText('请扫描商品条码或电子秤标签');
});

test('a scale label that the tills could not read is refused in a dialog', async () => {
  const backOffice = createBackOffice();
  const weighed = backOffice.world.goods.find(({ itemWeightFlag }) => itemWeightFlag)!;
  await renderApp('retail/pos-discount-label/detail', { backOffice, state: { preferences: labels as never } });
  await screen.findByText('请扫描商品条码或电子秤标签');
  await scanCode(`${weighed.itemBarcode}ABCDE5`);
  await answer('条码格式不正确');
  await scanCode(`${weighed.itemBarcode}008505`);
  await screen.findByLabelText('金额');
});
