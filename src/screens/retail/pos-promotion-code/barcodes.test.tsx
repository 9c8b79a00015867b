import { TextDecoder } from 'node:util';
import { fireEvent, screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { demoDevices, paperBluetooth } from '#backoffice/bluetooth';
import { answer, arriveAt, chooseIn, press, scanCode, shownRoute, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const printed: string[] = [];
const bluetooth = paperBluetooth(demoDevices, (_, bytes) =>
  printed.push(new TextDecoder('gbk').decode(new Uint8Array(bytes))),
);
Object.assign(navigator, { bluetooth });
const state = {
  preferences: { printer: { id: 'paper-1', name: '标签打印机', ble: true }, enableLabelPrinter: true } as never,
};

beforeEach(() => {
  printed.length = 0;
});

async function open(preferences: typeof state | object = state) {
  const backOffice = createBackOffice();
  await renderApp('retail/pos-promotion-code/list', { below: ['dealer/home'], backOffice, state: preferences });
  await press('新增限时促销条码');
  await arriveAt('retail/pos-promotion-code/detail');
  await screen.findByText('标准价签');
  const made = () => backOffice.requests.filter(({ path }) => path.endsWith('limittimepolicybarcode.save'));
  const records = () =>
    ((backOffice.world.kept.get('promotionBarcodes') ?? []) as { barcode: string; memo: string }[]).filter(
      ({ memo }) => !memo,
    );
  return { backOffice, made, records };
}
async function chooseRate() {
  await press('折扣率');
  await press('确定');
}

test('a barcode is done when it is printed, and made once however often that fails', async () => {
  const { backOffice, made, records } = await open();
  await press('打印');
  await answer('请先扫码或手动输入商品条码');
  const [apple] = backOffice.world.goods;
  const [, second] = apple!.posItemGrades!;
  await scanCode(second!.itemGradeBarcode!);
  await screen.findByText(new RegExp(`^${second!.itemGradeName.replace(/[()]/g, '.')}`));
  await press('打印');
  await answer('请填写折扣率');
  await chooseRate();

  backOffice.faults.push({ path: 'reportformatparam.read', reply: { code: 1, msg: '模版服务繁忙' }, times: 1 });
  await press('打印');
  await answer('模版服务繁忙');
  expect([shownRoute(), made().length, printed.length]).toEqual(['retail/pos-promotion-code/detail', 1, 0]);

  await press('打印');
  await arriveAt('common/result');
  expect(made()).toHaveLength(1);
  expect(made()[0]!.body).toMatchObject({
    detailSaves: [
      { discountRate: 0.99, posVariantNum: { itemNum: apple!.itemNum, itemGradeNum: second!.itemGradeNum } },
    ],
  });
  await waitFor(() => expect(printed[0]).toContain(records()[0]!.barcode));
});

test('leaving a field after the barcode is made changes nothing, so the same one is printed', async () => {
  const { backOffice, made } = await open();
  await scanCode(backOffice.world.goods[4]!.itemBarcode!);
  await screen.findByText(new RegExp(backOffice.world.goods[4]!.itemName));
  await chooseIn('促销类型', '一口价');
  await user.type(await screen.findByRole('textbox', { name: /一口价数量/ }), '2');
  const money = screen.getByRole('textbox', { name: /一口价金额/ });
  await user.type(money, '9.9');
  backOffice.faults.push({ path: 'reportformatparam.read', reply: { code: 1, msg: '模版服务繁忙' }, times: 1 });
  // On phones the button leaves the focus in the field.
  fireEvent.click(screen.getByText('打印', { selector: '[role=button] *' }));
  await answer('模版服务繁忙');
  fireEvent.blur(money);
  await press('打印');
  await arriveAt('common/result');
  expect(made()).toHaveLength(1);
});

test('a lost reply makes no second one, and what is made can be made void', async () => {
  const { backOffice, records } = await open();
  await scanCode(backOffice.world.goods[4]!.itemBarcode!);
  await screen.findByText(new RegExp(backOffice.world.goods[4]!.itemName));
  await chooseRate();
  backOffice.faults.push({ path: 'limittimepolicybarcode.save', drop: 'reply', times: 1 });
  await press('打印');
  await answer(/可能已提交/);
  await press('打印');
  await arriveAt('common/result');
  expect(records()).toHaveLength(1);

  await press('继续操作');
  await press(records()[0]!.barcode);
  await arriveAt('retail/pos-promotion-code/detail');
  await press('折扣率');
  await screen.findByText('折扣率不支持编辑');
  await press('作废');
  await answer('是否确认作废');
  await waitFor(() => expect(records()[0]).toMatchObject({ barcodeState: 'CANCELED' }));
});

test('a category gets a barcode for each product and grade below it, and one label of each', async () => {
  const { backOffice, made } = await open();
  await press('打印方式');
  const wheel = (await screen.findAllByText('按类别')).at(-1)!;
  await user.click(wheel);
  await press('确定');
  await press('商品类别');
  await arriveAt('common/select-categories');
  await user.type(await screen.findByPlaceholderText('输入类别名称查询'), '仁果');
  await press(/仁果$/);
  await press('确定');
  await arriveAt('retail/pos-promotion-code/detail');
  await chooseRate();
  await press('打印');
  await arriveAt('common/result');
  const pomes = backOffice.world.goods.filter(({ itemCategoryCode }) => itemCategoryCode.startsWith('0101'));
  const wanted = pomes.reduce((sum, { posItemGrades }) => sum + (posItemGrades?.length ?? 1), 0);
  expect((made()[0]!.body as { detailSaves: unknown[] }).detailSaves).toHaveLength(wanted);
});

test('without a printer nothing is saved', async () => {
  const { made } = await open({});
  await press('打印');
  await answer('请前往设置选择打印机', '取消');
  expect(made()).toEqual([]);
});
