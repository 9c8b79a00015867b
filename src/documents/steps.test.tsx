import { renderHook, waitFor } from '@testing-library/react';
import { Stopped } from '#/components/overlay/ask';
import { isCovered } from '#/components/overlay/Layer';
import { Modal } from '#/components/overlay/Modal';
import { type Step, useSteps } from '#/documents/steps';
import { afterLook } from '#/documents/takeOnce';
import { unsureSaves } from '#/documents/unsureSaves';
import { noNetwork, RequestError } from '#/services/http/reply';
import { notePlace } from '#/services/navigation/rootNavigation';
import { later } from '#test/later';
import { bindPlainSession } from '#test/wire';

interface Order {
  id: string;
  store: number;
  refunds: number;
}

type Fault = 'refused' | 'lost before' | 'lost after' | 'gone after' | undefined;

const lines: string[] = [];
beforeEach(() => {
  bindPlainSession();
  lines.length = 0;
  jest.spyOn(Modal, 'error').mockImplementation((text) => void lines.push(String(text)));
});

test('a step that a check or a second call refuses shows the record as it is by now', async () => {
  const calls: string[] = [];
  const { result } = renderHook(() => useSteps(() => void lines.push('reload')));
  const step: Step<Order> = {
    text: '发货',
    isOffered: () => true,
    checks: [(order) => ({ doc: { ...order, store: 2 }, next: 'goOn' }), ({ store }) => store !== 2 || '门店不符'],
    act: async () => void calls.push('ship'),
  };
  await result.current(step, { id: 'B', store: 1, refunds: 0 });
  expect([calls, lines]).toEqual([[], ['门店不符', 'reload']]);
  const second = async () => {
    calls.push('move');
    throw new RequestError('单据已审核', { status: 200, headers: {}, data: {} });
  };
  await result.current({ ...step, checks: [], act: second }, { id: 'B', store: 1, refunds: 0 });
  expect([calls, lines.slice(2)]).toEqual([['move'], ['reload', '单据已审核']]);
});

test('a screen that a check opens is not covered, and the one below is again once it is closed', async () => {
  const at = (...keys: string[]) => notePlace({ routes: keys.map((key) => ({ key, name: key })) } as never);
  at('order');
  const { result } = renderHook(() => useSteps(() => {}));
  const covered: boolean[] = [];
  const choose = () => {
    covered.push(isCovered());
    at('order', 'storehouses');
    covered.push(isCovered());
    at('order');
    covered.push(isCovered());
    return true;
  };
  await result.current({ text: '发货', isOffered: () => true, checks: [choose], act: async () => {} }, {});
  expect([...covered, isCovered()]).toEqual([true, false, true, false]);
});

test('whoever leaves during a step sees no result page, and open lists load again', async () => {
  let reply: (() => void) | undefined;
  const renewed = jest.fn();
  const subscription = unsureSaves.subscribe({ next: renewed });
  const { result, unmount } = renderHook(() => useSteps(() => void lines.push('reload')));
  const taking = result.current<Order>(
    {
      text: '退款',
      isOffered: () => true,
      act: () =>
        new Promise<void>((resolve) => {
          reply = resolve;
        }),
      after: () => void lines.push('result'),
    },
    { id: 'C', store: 1, refunds: 0 },
  );
  await waitFor(() => expect(reply).toBeDefined());
  unmount();
  reply?.();
  await taking;
  subscription.unsubscribe();
  expect([lines, renewed.mock.calls.length]).toEqual([[], 1]);
});

/** The message after a step without a reply. */
const UNSURE = '网络连接异常，请检查网络。操作可能已提交，再按一次可确认结果';

test.each<[string, Fault, number, string[]]>([
  ['is taken', undefined, 1, ['result']],
  ['is refused', 'refused', 0, ['reload', '已退款']],
  ['is lost on the way', 'lost before', 1, ['reload', UNSURE, 'result']],
  ['is taken without a reply', 'lost after', 1, ['result']],
  ['is taken before the network breaks', 'gone after', 1, ['reload', UNSURE, 'reload']],
])('a step that %s', async (_, fault, refunds, told) => {
  const stored: Order = { id: 'A', store: 1, refunds: 0 };
  const faults = [fault];
  const log = lines;
  let isGone = false;
  const refund = afterLook({
    name: 'refund',
    about: ({ id }: Order) => id,
    call: async (_order: Order) => {
      const now = faults.shift();
      if (now === 'refused') throw new RequestError('已退款', { status: 200, headers: {}, data: {} });
      if (now !== 'lost before') stored.refunds += 1;
      isGone = now === 'gone after';
      if (now) throw new RequestError(noNetwork());
    },
    look: async () => {
      if (!isGone) return stored.refunds;
      isGone = false;
      throw new RequestError(noNetwork());
    },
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
  later();
  if (log.includes(UNSURE)) await result.current(step, { ...stored });
  expect([stored.refunds, log]).toEqual([refunds, told]);
});

test('where nothing tells what has become of a step, the user decides', async () => {
  const call = jest.fn().mockRejectedValueOnce(new RequestError('超时', { status: 504, headers: {}, data: {} }));
  const refund = afterLook({ name: 'extension', call });
  const answers = [0, 1];
  jest
    .spyOn(Modal, 'alert')
    .mockImplementation((_title, _text, buttons) => void buttons![answers.shift()!]!.onPress!());
  await expect(refund('A')).rejects.toThrow('操作可能已提交');
  await expect(refund('A')).rejects.toThrow(Stopped);
  expect(call).toHaveBeenCalledTimes(1);
  await refund('A');
  expect(call).toHaveBeenCalledTimes(2);
});
