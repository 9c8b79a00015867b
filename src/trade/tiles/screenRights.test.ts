import type { RouteName } from '#/services/navigation/routes';
import { documentLink } from '#/trade/tiles/documentLink';
import { mayOpen } from '#/trade/tiles/screenRights';
import { bindPlainSession } from '#test/wire';

test.each<[userType: string, open: RouteName[], closed: RouteName[]]>([
  [
    'WHOLESALEUSER',
    [
      'dealer/order',
      'common/scan',
      'fund/accounts-record/detail',
      'fund/contact/order-list',
      'homepage/notice',
      'whs/wholesale-inner/create',
    ],
    [
      'homepage/index',
      'fund/supplier-fund-accounts/list',
      'setting-center/branch-management/list',
      'vio/bills/list',
      'vio/transfer-out-orders/detail',
      'whs/wholesale-inner/orders',
      'zorvane/zorvane-mall-order/sale-order-detail',
    ],
  ],
  [
    '',
    [
      'homepage/index',
      'vio/bills/list',
      'whs/wholesale-inner/orders',
      'fund/supplier-fund-accounts/list',
      // Also opened by the ranking of branches, without the right to dashboards.
      'report/dashboard/search',
    ],
    [],
  ],
])('of what the company has, a user of the type "%s" sees their own part', (userType, open, closed) => {
  bindPlainSession({
    user: { userType, privileges: ['往来账款查看'] },
    unionUser: { app_types: ['VIO', 'FUND', 'ZOR2'], authorities: ['资金账户', '往来对账'] },
  });
  expect([...open, ...closed].filter(mayOpen)).toEqual(open);
});

test.each([
  ['somebody who may see transfers', { privileges: ['调出单查看'] }, true],
  ['somebody who may not', { privileges: [] }, false],
  ['a wholesale client', { userType: 'WHOLESALEUSER', privileges: ['调出单查看'] }, false],
])('a transfer can be opened from a document that names it by %s', (_, user, isOpen) => {
  bindPlainSession({ user, unionUser: { app_types: ['VIO'] } });
  expect(!!documentLink('调出单', 'MO1')).toBe(isOpen);
});

test.each([
  ['retail/pos-price-tag/orders', '经营管理-经营管理-价签申请单-编辑'],
  ['retail/pos-price-adjustment/orders', '经营管理-门店商品管理-商品调价-编辑'],
] as const)('%s opens for users who may only %s', (route, right) => {
  const auth = { RETAIL: new Set([right]) };
  bindPlainSession({ unionUser: { company: { id: 1, name: '', new_interface_flag: true }, auth } });
  expect(mayOpen(route)).toBe(true);
});
