import { act, render, screen } from '@testing-library/react';
import { Text, View } from 'react-native';
import { SkeletonPlaceholder } from '#/components/page/SkeletonPlaceholder';
import { Spin } from '#/components/page/Spin';
import { delay } from '#/services/platform/runtime';

const after = (time: number) => act(() => jest.advanceTimersByTimeAsync(time));
const covered = () => screen.queryByText('正在努力加载中...') !== null;

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('the cover fades away, and comes back at once', async () => {
  const { rerender } = render(<Spin loading={false} />);
  expect(covered()).toBe(false);

  rerender(<Spin />);
  expect(covered()).toBe(true);

  rerender(<Spin loading={false} />);
  await after(600);
  rerender(<Spin loading />);
  await after(2000);
  expect(covered()).toBe(true);

  rerender(<Spin loading={false} />);
  await after(699);
  expect(covered()).toBe(true);
  await after(1);
  expect(covered()).toBe(false);
});

interface Props {
  route: { params: { id: number } };
  order: string;
}
const Order = ({ route, order }: Props) => <Text>{`${order} ${route.params.id}`}</Text>;
const route = { params: { id: 7 } };

test('a screen opens with what was loaded for it, after half a second at the earliest', async () => {
  const Screen = Spin.wait(Order, { request: async ({ route }) => ({ order: `单据${route.params.id}` }) });
  render(<Screen route={route} />);
  await after(499);
  expect(covered()).toBe(true);
  expect(screen.queryByText('单据7 7')).toBeNull();
  await after(1);
  expect(screen.getByText('单据7 7')).toBeTruthy();
});

const fail = () => {
  throw new Error('单据不存在');
};
test.each<[string, () => Promise<{ order: string }>]>([
  ['is refused', async () => fail()],
  ['can’t even be asked for', fail],
])('a screen whose data %s says why', async (_, request) => {
  const Screen = Spin.wait(Order, { request });
  render(<Screen route={route} />);
  await after(500);
  expect(screen.getByRole('alert').textContent).toBe('单据不存在');
});

const answers = {
  slow: () => delay(3000).then(() => Promise.reject(new Error('旧的'))),
  fast: async () => '新的',
};
function Report({ filter, onSuccess }: { filter: keyof typeof answers; onSuccess: (text: string) => void }) {
  return Spin.useSpin({
    request: (): Promise<string> => answers[filter](),
    render: (text) => <Text>{text}</Text>,
    onSuccess,
    deps: [filter],
  });
}

test('the last change decides what is shown, whatever arrives when', async () => {
  const onSuccess = jest.fn();
  const { rerender } = render(<Report filter="slow" onSuccess={onSuccess} />);
  await after(100);
  rerender(<Report filter="fast" onSuccess={onSuccess} />);
  await after(4000);
  expect(screen.getByText('新的')).toBeTruthy();
  expect(screen.queryByText('旧的')).toBeNull();
  expect(onSuccess.mock.calls).toEqual([['新的']]);
});

test('a skeleton keeps the layout and paints the innermost blocks', () => {
  const { container } = render(
    <SkeletonPlaceholder>
      <View style={{ padding: 5 }}>
        <View style={{ height: 20 }} />
        <Text style={{ width: 40 }}>价格</Text>
      </View>
    </SkeletonPlaceholder>,
  );
  const [row, ...rows] = container.firstElementChild!.children;
  const painted = [row!, ...row!.children].map((block) => getComputedStyle(block).backgroundColor);
  expect(rows).toHaveLength(0);
  expect(painted).toEqual(['rgba(0, 0, 0, 0)', 'rgb(238, 238, 238)', 'rgb(238, 238, 238)']);
  expect(container.textContent).toBe('');
});
