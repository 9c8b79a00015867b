import { screen, within } from '@testing-library/react';
import { answer, arriveAt, press, pressButton, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

/** Presses an entry of the menu, as the lines also have a "删除". */
async function pressInMenu(text: string) {
  await pressButton('功能');
  let menu = (await screen.findByText('下载分享')).parentElement!;
  while (!within(menu).queryByText(text)) menu = menu.parentElement!;
  await user.click(within(menu).getByText(text));
}

test('a changed transfer whose deletion got no reply is gone, and asks for no changes', async () => {
  const { backOffice } = await renderApp('vio/transfer-out-orders/orders', { user: { branchNum: 2 } });
  const [order] = backOffice.world.documents('transferOut').find({ orderState: 1, outBranchNum: 2 });
  await press(order!.orderFid);
  await arriveAt('vio/transfer-out-orders/order');
  await user.type(screen.getByLabelText('备注'), '改');

  backOffice.faults.push({ path: 'transferOutOrder/delete', drop: 'reply', times: 1 });
  await pressInMenu('删除');
  await answer('请确认是否删除当前调出单?');
  await arriveAt('common/result');
});
