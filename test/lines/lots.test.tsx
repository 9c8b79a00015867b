import { waitFor } from '@testing-library/react';
import { emptyReturn } from '#/trade/purchase/return/purchaseReturn';
import { emptyTransferOut } from '#/trade/transfer/out/transferOut';
import { createBackOffice } from '#backoffice/backOffice';
import { press, pressButton } from '#test/hands';
import { renderApp } from '#test/renderApp';

const places = { branchNum: 2, outBranchNum: 2, storehouseNum: 21, supplierNum: 105 };

test.each([
  ['vio/transfer-out/goods', 'transferOut', { ...emptyTransferOut, ...places, branchNum: 11, unitType: 'itemUnit' }],
  ['vio/return-order/goods', 'purchaseBack', { ...emptyReturn, ...places }],
] as const)('the first press on plus counts one in the unit of the lot: %s', async (route, slice, order) => {
  const backOffice = createBackOffice();
  const { goods, lots } = backOffice.world;
  const [apples] = goods.splice(0, goods.length, { ...goods[0]!, itemCostMode: '手工指定' });
  const lot = lots.find(({ storehouseNum, lotAmount }) => storehouseNum === places.storehouseNum && lotAmount > 0)!;
  Object.assign(lot, { itemNum: apples!.itemNum, lotUseUnit: '筐', lotRate: 15 });
  const { store } = await renderApp(route, { backOffice, user: places, state: { [slice]: { order } } });
  await pressButton('添加');
  await press(lot.lotNumber);
  const lines = () => store.getState()[slice].order.details;
  await waitFor(() => expect(lines()).toMatchObject([{ itemUseUnit: '筐', itemUseQty: 1, itemQty: 15 }]));
});
