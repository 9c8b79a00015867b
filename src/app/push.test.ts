import { messageArrived, messageTapped } from '#/app/pushMessages';
import { Modal } from '#/components/overlay/Modal';
import { sunmiPrint } from '#/devices/printing/builtInPrinter';
import { playSound } from '#/devices/sound/playSound';
import { hasRoute, navigate } from '#/services/navigation/rootNavigation';
import { turnsPass } from '#test/turns';
import { answerWith, bindPlainSession } from '#test/wire';

jest.mock('#/services/diagnostics/crashReport', () => ({ processError: jest.fn(), sentryLog: jest.fn() }));
jest.mock('#/services/navigation/rootNavigation', () => ({
  navigate: jest.fn(),
  hasRoute: jest.fn(),
  followPlace: jest.fn(),
}));
jest.mock('#/components/overlay/Modal', () => ({ Modal: { error: jest.fn() } }));
jest.mock('#/components/overlay/Toast', () => ({ Toast: { loading: jest.fn(() => 1) } }));
jest.mock('#/components/overlay/overlayHost', () => ({ removeOverlay: jest.fn() }));
jest.mock('#/devices/sound/playSound', () => ({ playSound: jest.fn(async () => {}) }));
jest.mock('#/devices/printing/builtInPrinter', () => ({ sunmiPrint: jest.fn(async () => {}) }));

/** Replies by the end of the path. */
const replies: Record<string, unknown> = {
  for_app: { data: { data: [{ id: 5, seq: 12, platform_str: '某平台' }] } },
  'appuserbranch.read': { result: { id: 3 } },
  'requestordercalendar/read': {
    content: {
      transferDate: '2026-05-08',
      details: [
        { itemNum: 1, itemQty: 12 },
        { itemNum: 2, itemQty: 1 },
      ],
    },
  },
  'findShort/queryField': {
    content: [
      {
        itemNum: 1,
        itemName: '苹果',
        itemUnit: '个',
        itemTransferUnit: '箱',
        itemTransferRate: 6,
        itemBranchTransferPrice: 2,
      },
    ],
  },
  'weather/find': { content: [{ day: '晴' }] },
};
beforeEach(() => {
  jest.clearAllMocks();
  jest.mocked(hasRoute).mockReturnValue(true);
  bindPlainSession({ preferences: { onlineOrderAutoPrint: true } });
  answerWith(answer);
});
function answer({ url }: { url: string }) {
  const path = Object.keys(replies).find((end) => new URL(url, 'http://a').pathname.endsWith(end));
  return { body: { code: 0, ...(path ? (replies[path] as object) : {}) } };
}
const message = (TYPE: string, extras: Record<string, string> = {}) => ({ extras: { TYPE, ...extras } });

test.each<[string, Record<string, string>, string | undefined, number]>([
  ['NEW_ORDER', { id: '1', oms2: '1' }, 'newOrder', 1],
  ['NEW_ORDER', { id: 'WE1', zor2: '1' }, 'newOrder', 0],
  ['REFUND_ORDER', { id: '1', oms2: '1' }, 'refundOrder', 0],
  ['SUPPLIER_PURCHASE_ORDER_NOTICE', {}, 'newOrder', 0],
  ['CLIENT_CENTER_NOTICE', {}, undefined, 0],
])('%s with %j arrives: sounds %p, prints %i, opens nothing', async (type, extras, sound, prints) => {
  await messageArrived(message(type, extras), 'me');
  await turnsPass();
  expect(jest.mocked(playSound).mock.calls[0]?.[0]).toBe(sound);
  expect([jest.mocked(sunmiPrint).mock.calls.length, jest.mocked(navigate).mock.calls.length]).toEqual([prints, 0]);
});

test.each<[string, Record<string, string>, unknown[] | undefined]>([
  ['NEW_ORDER', { id: '1', oms2: '1' }, ['oms/oms-orders/order', { id: 5 }]],
  ['NEW_ORDER', { id: 'RW1', zor2: '1' }, ['zorvane/refund-order-v2/refund-order-detail', { id: 'RW1' }]],
  [
    'NEW_ORDER',
    { id: 'WE1', zor2: '1' },
    ['zorvane/zorvane-mall-order/sale-order-detail', { id: 'WE1', branch_id: 3 }],
  ],
  ['NEW_ORDER', { id: 'X1', zor2: '1' }, undefined],
  ['CLIENT_CENTER_NOTICE', {}, undefined],
])('a tap on %s with %j opens %j', async (type, extras, opened) => {
  await messageTapped(message(type, extras), 'me');
  expect(jest.mocked(navigate).mock.calls[0]).toEqual(opened);
  expect(Modal.error).not.toHaveBeenCalled();
});

test('a tap says what is missing', async () => {
  answerWith(() => ({ body: { code: 0, data: null } }));
  await messageTapped(message('NEW_ORDER', { id: '1', oms2: '1' }), 'me');
  for (const type of ['NEW_ORDER', 'CENTER_NOTICE', 'PRICE_ADJUSTMENT'])
    await messageTapped(message(type, { id: '1' }), 'me');
  expect(jest.mocked(Modal.error).mock.calls.map(([text]) => text)).toEqual([
    '未查询到订单信息',
    '未查询到订单信息',
    '未查询到公告信息',
    '调价单通知详情不存在',
  ]);

  jest.mocked(hasRoute).mockReturnValue(false);
  await messageTapped(message('FUND'), 'me');
  expect(Modal.error).toHaveBeenLastCalledWith('当前版本暂不支持查看此消息');
  expect(navigate).not.toHaveBeenCalled();
});

test('a suggested requisition opens with the suggested quantities of goods that are still offered', async () => {
  const requests = answerWith(answer);
  await messageTapped(message('REQUEST_CALENDAR', { id: '7', branch_num: '1', center_branch_num: '99' }), 'me');
  expect(jest.mocked(navigate).mock.calls[0]).toMatchObject([
    'vio/request-calendar/order',
    {
      data: { outBranchNum: 99, requestBatchId: '7', details: [{ itemNum: 1, count: 2, itemUsePrice: 12 }] },
      weather: { day: '晴' },
    },
  ]);
  const asked = requests.find(({ url }) => url.includes('findShort'))!;
  expect(`${asked.url}${asked.body}`).not.toMatch(/filterType|filterItemTypeQuery/);
});
