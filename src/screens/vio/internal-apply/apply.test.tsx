import { act, screen, waitFor } from '@testing-library/react';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('a shop asks to send goods back to its centre', async () => {
  const backOffice = createBackOffice();
  const goods = backOffice.world.goods.find(
    ({ itemCostMode, itemType }) => !itemCostMode?.includes('手工') && itemType === 1,
  )!;
  const { store } = await renderApp('vio/internal-apply/preselect', {
    below: ['dealer/home'],
    backOffice,
    user: { branchNum: 11, branchName: '人民路店', centerBranchNum: 2, privileges: ['内部申请单-退货申请'] },
  });
  await waitFor(() => expect(screen.getByText('确定').closest('[aria-disabled=true]')).toBeNull());
  await press('确定');
  await arriveAt('vio/internal-apply/goods');
  const scan = () => act(async () => deviceEvents.emit('onScanSuccess', goods.itemBarcode!));
  await scan();
  const lines = () => store.getState().internalApply.order.innerOrderDetails;
  await waitFor(() => expect(lines()).toMatchObject([{ itemNum: goods.itemNum, innerOrderDetailUseQty: 1 }]));
  await press('清单');
  await press('审核');
  await answer(/请确认是否审核申请单/);
  await arriveAt('common/result');
  const saved = backOffice.world.documents('innerApply').find({ limit: 100 }, ({ branchNum }) => branchNum === 11);
  expect(saved.at(0)).toMatchObject({ orderType: '退货申请', outBranchNum: 2, orderState: 3 });
  await waitFor(() => expect(lines()).toEqual([]));
});
