import { renderHook } from '@testing-library/react';
import { Modal } from '#/components/overlay/Modal';
import { type Step, useSteps } from '#/documents/steps';
import { afterLook } from '#/documents/takeOnce';
import { RequestError } from '#/services/http/reply';

interface Order {
  id: string;
  store: number;
  refunds: number;
}

type Fault = 'lost before' | 'lost after' | 'refused' | undefined;

test.each<[string, Fault, number, string[]]>([
  ['is taken', undefined, 1, ['result']],
  ['is refused', 'refused', 0, ['reload', '已退款']],
  ['is lost on the way', 'lost before', 1, ['reload', '网络连接异常', 'result']],
  ['is taken without a reply', 'lost after', 1, ['reload', '网络连接异常', 'reload']],
])('a step that %s', async (_, fault, refunds, told) => {
  const stored: Order = { id: 'A', store: 1, refunds: 0 };
  const faults = [fault];
  const log: string[] = [];
  jest.spyOn(Modal, 'error').mockImplementation((text) => void log.push(String(text)));
  const refund = afterLook({
    key: ({ id }: Order) => id,
    call: async (_order: Order) => {
      const now = faults.shift();
      if (now === 'refused') throw new RequestError('已退款', { status: 200, headers: {}, data: {} });
      if (now !== 'lost before') stored.refunds += 1;
      if (now) throw new RequestError('网络连接异常');
    },
    look: async () => stored.refunds,
    isDone: (now, before) => now > before,
  });
  const step: Step<Order> = {
    text: '退款',
    isOffered: ({ store }) => store === 2,
    checks: [(order) => ({ doc: { ...order, store: 2 }, next: 'goOn' })],
    act: refund,
    after: () => void log.push('result'),
  };
  const { result } = renderHook(() => useSteps(() => void log.push('reload')));
  await result.current(step, { ...stored });
  if (fault?.startsWith('lost')) await result.current(step, { ...stored });
  expect([stored.refunds, log]).toEqual([refunds, told]);
});
