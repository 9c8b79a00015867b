import { screen } from '@testing-library/react';
import type { RouteName } from '#/services/navigation/routes';
import { createBackOffice } from '#backoffice/backOffice';
import { renderApp } from '#test/renderApp';

/** Reports without a table of figures, with a text that each shows for a shop. */
const others: [RouteName, string | RegExp][] = [
  ['report/coupon-report/data', '会员日发券'],
  ['report/coupon-report/detail', '鸡蛋兑换'],
  ['report/abc-report/data', '商品分类图'],
  ['report/promotion-report/orders', /^CX/],
  ['report/card-rank-report/index', '湖滨店'],
  ['report/branch-operation-report/data', '储值卡消费占比'],
  ['report/revenue-collection-report/data', '收款构成'],
  ['report/revenue-collection-report-v2/data', '支付明细构成'],
  ['report/profit-loss-report/data', '盘盈盘亏'],
  ['report/abnormal-report/data', '打开钱箱次数'],
  ['report/branch-performance-summary-report/index', '已显示全部'],
  ['report/bi-reports/receivable-report', '概况'],
  ['report/pur-fre-count-report/data', '金额合计'],
  ['report/sales-inventory-report/data', '库存数量'],
  ['report/ai-recognition-report/data', '自助收银台'],
  ['crm/analysis-member-purchase/data', '新购会员数'],
  ['crm/analysis-member-deposit-consume/list', /^CD/],
  ['crm/comment-analysis/data', '结账单号'],
];
/** Such reports that need no further right. */
const withoutRight: typeof others = [
  ['report/bi-reports/actual-revenue-report', '概况'],
  ['report/bi-reports/funds-collection-summary-report/data', '概况'],
  ['report/bi-reports/funds-income-summary-report/index', '概况'],
  ['crm/coin-purse-statistics/data', '门店当前结余'],
  ['zorvane/analysis-zorvane2-collection/data', '营业收入-退款'],
  ['zorvane/analysis-zorvane2-verification/data', '核销前退款'],
  ['zorvane/analysis-zorvane2-wechat-delivery/data', '待确认收货'],
];
test.each([...others, ...withoutRight])('%s asks about the branches of the user alone', async (route, text) => {
  const branchs = [{ branchNum: 12, branchName: '湖滨店', branchUserCenterId: 912 }];
  const person = { branchNum: 12, branchUserCenterId: 912, branchs: branchs as never };
  const backOffice = createBackOffice();
  backOffice.world.endsToday = true;
  const { requests } = await renderApp(route, { user: person, backOffice });
  expect(await screen.findAllByText(text)).not.toHaveLength(0);
  type Asked = Record<
    'branchNums' | 'branchNum' | 'branchIds' | 'branch_ids',
    string | (string | number)[] | undefined
  >;
  const asked = requests.flatMap(({ body }) => {
    const { branchNums, branchNum, branchIds, branch_ids } = (body ?? {}) as Asked;
    return branchNums ?? branchNum ?? branchIds ?? branch_ids ?? [];
  });
  // Members and the mall identify branches by their ids in the user centre.
  const own = /^(crm|zorvane)/.test(route) ? '912' : '12';
  expect(new Set(asked.map(String))).toEqual(new Set(route.startsWith('report/card') ? [] : [own]));
});

test.each(others)('%s is closed to whoever lacks its right', async (route, text) => {
  const { requests } = await renderApp(route, { state: { unionUser: { auth: { VIO: new Set() } } as never } });
  expect(await screen.findByText('当前用户无权限，请联系管理员')).toBeTruthy();
  expect(screen.queryByText(text)).toBeNull();
  expect(requests.filter(({ path }) => /report\/|policyPromotion|findDeliver|posai|dorvik/.test(path))).toEqual([]);
});
