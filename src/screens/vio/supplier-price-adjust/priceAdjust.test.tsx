import { act, screen, waitFor } from '@testing-library/react';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { createSupplierAdjustmentLine } from '#/trade/purchase/priceAdjustment/priceLines';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const EDIT = '供应商商品调价编辑';
const AUDIT = '供应商商品调价审核';

test('a scanned product gets a new price, and the audited order leaves no draft', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(({ itemName }) => itemName === '纯牛奶200ml')!;
  const { store } = await renderApp('vio/supplier-price-adjust/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: [EDIT, AUDIT] },
  });
  await press('供应商');
  await user.click(await screen.findByText('晨光乳业'));
  await press('确定');
  await arriveAt('vio/supplier-price-adjust/goods');
  await act(async () => deviceEvents.emit('onScanSuccess', goods.itemBarcode!));
  await arriveAt('vio/supplier-price-adjust/edit');
  const price = await screen.findByRole('textbox', { name: /约定价格/ });
  await user.clear(price);
  await user.type(price, '5.5');
  await press('确定');
  await arriveAt('vio/supplier-price-adjust/goods');
  await press('清单');
  await press('审核');
  await answer('请确认是否审核供应商调价单?');
  await arriveAt('vio/supplier-price-adjust/result');

  const adjustments = backOffice.world.documents('priceAdjustment');
  const saved = adjustments.read(adjustments.find({ limit: 1 })[0]!.orderFid);
  expect(saved).toMatchObject({ orderState: 2, supplierName: '晨光乳业', appliedBranchs: [{ branchCode: '099' }] });
  expect(saved.details).toMatchObject([{ itemNum: goods.itemNum, adjustmentDetailCostPrice: 5.5 }]);
  // The next order uses the price.
  expect(goods.storeItemSupplierCost).toBe(5.5);
  await waitFor(() => expect(store.getState().supplierPriceAdjust.order.supplierAdjustmentDetails).toEqual([]));
});

test('who may only audit changes nothing, and an unfinished order survives a saved one', async () => {
  const backOffice = createBackOffice();
  const waiting = createSupplierAdjustmentLine({ ...backOffice.world.goods[0]!, itemName: '新的' });
  const { store } = await renderApp('vio/supplier-price-adjust/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: [AUDIT] },
    state: { supplierPriceAdjust: { order: { supplierAdjustmentDetails: [waiting] } as never } },
  });
  await answer('有未完成单据，是否前往', '取消');
  expect(screen.queryByText('新增')).toBeNull();
  await user.click((await screen.findAllByText(/^TJ/))[0]!);
  await arriveAt('vio/supplier-price-adjust/order');
  expect(screen.queryByText('新的')).toBeNull();
  expect(screen.queryByText('保存')).toBeNull();
  expect(screen.queryByText('删除')).toBeNull();
  await press('审核');
  await answer('请确认是否审核供应商调价单?');
  await arriveAt('vio/supplier-price-adjust/result');
  expect(store.getState().supplierPriceAdjust.order.supplierAdjustmentDetails).toHaveLength(1);
});
