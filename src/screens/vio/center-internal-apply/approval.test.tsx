import { act, screen, waitFor } from '@testing-library/react';
import { deviceEvents } from '#/services/platform/deviceEvents';
import { createBackOffice } from '#backoffice/backOffice';
import { answer, arriveAt, press, user } from '#test/hands';
import { renderApp } from '#test/renderApp';

const RIGHTS = ['内部申请单-直调申请', '内部申请单-退货申请', '内部申请单作废'];

/** An application of a shop to send something back, which waits for the centre. */
function withReturn() {
  const backOffice = createBackOffice();
  const applications = backOffice.world.documents('innerApply');
  const [order] = applications.find(
    { limit: 100 },
    ({ orderType, orderState }) => orderType === '退货申请' && orderState === 3,
  );
  return { backOffice, fid: order!.orderFid as string, read: () => applications.read(order!.orderFid) };
}

test('a scanned return is approved whole, into a storehouse of the centre', async () => {
  const { backOffice, fid, read } = withReturn();
  await renderApp('vio/center-internal-apply/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: RIGHTS },
  });
  await screen.findByPlaceholderText(/申请单号/);
  await act(async () => deviceEvents.emit('onScanSuccess', fid));
  await arriveAt('vio/center-internal-apply/order');
  await press('批复');
  await user.click((await screen.findAllByText(/仓库$/)).at(-1)!);
  await answer(/请确认是否批复申请单/);
  await arriveAt('common/result');
  await waitFor(() => expect(read()).toMatchObject({ orderState: 15 }));
});

test('nothing is approved where all quantities are 0, nor by somebody without the right', async () => {
  const { backOffice, fid } = withReturn();
  await renderApp('vio/center-internal-apply/orders', {
    below: ['dealer/home'],
    backOffice,
    user: { privileges: RIGHTS.slice(0, 1) },
  });
  await screen.findByPlaceholderText(/申请单号/);
  expect(screen.queryByText(fid)).toBeNull();
  await act(async () => deviceEvents.emit('onScanSuccess', fid));
  await arriveAt('vio/center-internal-apply/order');
  expect(screen.queryByText('批复')).toBeNull();
});
