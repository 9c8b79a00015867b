import { screen, waitFor } from '@testing-library/react';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const type = async (label: string, text: string) => {
  const field = (await screen.findAllByLabelText(label)).at(-1)!;
  await user.clear(field);
  await user.type(field, text);
};

const addGoods = async (...names: string[]) => {
  await press('新增加工商品');
  for (const name of names) await press(name);
  await press('确定');
  await arriveAt('wms/production-process/add');
};

test('prepared food is made of two lots, checked, and sent together', async () => {
  const backOffice = createBackOffice();
  await renderApp('wms/production-process/orders', { below: ['dealer/home'], backOffice });
  await press('新增');
  await press('提交');
  await answer('请添加加工商品');
  await addGoods('卤牛肉小份', '吐司原味');
  await press('提交');
  await answer('以下商品未添加原料明细：卤牛肉小份、吐司原味');

  await press('卤牛肉小份');
  await type('加工量', '8');
  await press('保存并审核');
  const beef = backOffice.world.goods.find(({ itemName }) => itemName.includes('牛腩'))!;
  await answer(`[${beef.itemName}]请录入批次`);
  await press(beef.itemName);
  await press('批次号');
  // The oldest lot is selected first.
  await press('确定');
  await press('确定');
  await press('保存并审核');
  await arriveAt('wms/production-process/add');
  await press('提交');
  await answer('以下商品未添加原料明细：吐司原味');

  await press('吐司原味');
  await type('加工量', '4');
  await press('保存并审核');
  await arriveAt('wms/production-process/add');
  backOffice.faults.push({ path: 'batchsaveandaudit', drop: 'reply', times: 1 });
  await press('提交');
  await answer(/可能已提交/);
  // Both documents are found by their goods.
  await press('提交');
  const sent = backOffice.requests.filter(({ path }) => path.endsWith('batchsaveandaudit'));
  expect(sent).toHaveLength(1);
  const { body } = sent[0]!;
  const lot = backOffice.world.lots.find(({ itemNum }) => itemNum === beef.itemNum)!;
  expect(body).toMatchObject([
    {
      processingOrderQty: 8,
      processingOrderDetails: [
        // Quantities in the use unit have four decimals.
        { processingOrderDetailQty: 1.9995, processingOrderDetailLotNumber: lot.lotNumber },
        { processingOrderDetailQty: 0.1596 },
      ],
    },
    { processingOrderQty: 4, processingOrderDetails: [{ processingOrderDetailQty: 0.4 }, {}] },
  ]);

  await arriveAt('wms/production-process/orders');
  await screen.findByText('提交成功');
  await waitFor(() => expect(screen.queryAllByText(/^SC2/)).toHaveLength(2));
});

test.each([
  ['had to be read again', { drop: 'reply' }],
  ['are still on their way', { until: new Promise(() => {}) }],
] as const)('a box of a lot holds what the lot says, also when the rules for lots %s', async (_, fault) => {
  const backOffice = createBackOffice();
  const beef = backOffice.world.goods.find(({ itemName }) => itemName.includes('牛腩'))!;
  for (const lot of backOffice.world.lots) if (lot.itemNum === beef.itemNum) lot.lotRate = 12.5;
  backOffice.faults.push({ path: 'positemparam.read', ...fault, times: 1 });
  await renderApp('wms/production-process/add', { below: ['dealer/home'], backOffice });
  await addGoods('卤牛肉小份');
  await press('卤牛肉小份');
  if ('drop' in fault) await answer('网络连接异常，请检查网络');
  await type('加工量', '50');
  await press(beef.itemName);
  await press('批次号');
  await press('确定');
  await press('确定');
  // 12.5 kg of beef.
  await screen.findByText('1箱');
});
