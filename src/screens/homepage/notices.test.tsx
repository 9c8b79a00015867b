import { fireEvent, screen, waitFor } from '@testing-library/react';
import { navigate } from '#/services/navigation/rootNavigation';
import { shownRoute } from '#test/hands';
import { renderApp } from '#test/renderApp';

test('pinned notices stand first, and one opens in full', async () => {
  const { requests } = await renderApp('homepage/notice-list', { user: { roleIds: [3, 5] } });
  await screen.findByText('置顶');
  const rows = screen.getAllByRole('listitem').map(({ textContent }) => textContent);
  expect(rows.map((row) => row?.slice(0, 6))).toEqual(['置顶春节期间', '本周水果调价', '冷库温度每日', '会员日（每月']);
  expect(requests.find(({ path }) => path.endsWith('centerNotice/find'))?.query).toMatchObject({ roleId: '3,5' });

  fireEvent.click(screen.getByText('本周水果调价通知'));
  expect((await screen.findByTitle<HTMLIFrameElement>('内容')).srcdoc).toContain('<td>赣南脐橙精品</td>');
  expect(screen.getByRole('button', { name: /附件/ }).textContent).toContain('2');
});

test('a list of notices that fails says why', async () => {
  const { backOffice, requests } = await renderApp('dealer/home');
  backOffice.faults.push({ path: 'centerNotice/find', reply: { code: 1, msg: '公告服务维护中' } });
  navigate('homepage/notice-list');
  expect(await screen.findByText('公告服务维护中')).toBeTruthy();
  expect(requests.find(({ path }) => path.endsWith('centerNotice/find'))?.query).not.toHaveProperty('roleId');
});

test('a notice that was withdrawn meanwhile does not open', async () => {
  const { backOffice } = await renderApp('homepage/notice-list');
  backOffice.faults.push({ path: 'centerNotice/read', reply: { code: 0, content: null } });
  fireEvent.click(await screen.findByText('本周水果调价通知'));
  expect(await screen.findByText('未查询到公告信息')).toBeTruthy();
  expect(shownRoute()).toBe('homepage/notice-list');
});

test('a notice without attachments has no row for them', async () => {
  const notice = { noticeId: 1, noticeTitle: '盘点', noticeAuditTime: '2026-05-01 08:00:00', attachments: [] };
  await renderApp('homepage/notice', { params: { notice } });
  expect(await screen.findByText('盘点')).toBeTruthy();
  expect(screen.queryByText('附件')).toBeNull();
});

describe('reminders', () => {
  const isOn = (name: string) => screen.getByRole<HTMLInputElement>('switch', { name }).checked;
  const group = { group_id: 301, group_name: '资金组织' };

  test.each<[string, string, boolean]>([
    ['homepage/order-remind', '调价单', false],
    ['homepage/retail-remind', '调价单', true],
    ['homepage/request-order-remind', '要货周期', true],
  ])('%s shows %s, which nobody has switched, as %p', async (route, name, on) => {
    await renderApp(route, { state: { basicData: { notification: {} } } });
    await screen.findByRole('switch', { name });
    expect(isOn(name)).toBe(on);
  });

  test('are stored together, all but the one of the fund service', async () => {
    const notification = { supplierPurchaseOrderNotice: true, receiptOrderAudited: false };
    const { requests, store } = await renderApp('homepage/order-remind', {
      state: { basicData: { notification }, unionUser: { app_types: ['VIO', 'FUND'], group } },
    });
    fireEvent.click(await screen.findByRole('switch', { name: '付款单' }));
    fireEvent.click(screen.getByRole('switch', { name: '退款' }));
    const sent = () =>
      requests.flatMap(({ path, body }) =>
        /notification|appMachine/.test(path) ? [[path.split('/').at(-1), body]] : [],
      );
    await waitFor(() =>
      expect(sent()).toEqual([
        ['quorix.fund.notification.state.save', { notify_type: 'RECEIPT_ORDER_TO_AUDIT' }],
        ['update', { ...notification, receiptOrderAudited: true, onlineReturnOrderNotice: true, appUserNum: 7001 }],
      ]),
    );
    expect(store.getState().basicData.notification.onlineReturnOrderNotice).toBe(true);
  });

  test('a switch that was not stored says so', async () => {
    const { backOffice } = await renderApp('homepage/order-remind', { state: { unionUser: { group: undefined } } });
    backOffice.faults.push({ path: 'appMachine/update', reply: { code: 1, msg: '保存失败' } });
    fireEvent.click(await screen.findByRole('switch', { name: '退款' }));
    expect(await screen.findByText('保存失败')).toBeTruthy();
    expect(screen.queryByRole('switch', { name: '付款单' })).toBeNull();
  });
});
