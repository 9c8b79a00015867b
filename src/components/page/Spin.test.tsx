import { act, render, screen } from '@testing-library/react';
import { Text, View } from 'react-native';
import { SkeletonPlaceholder } from '#/components/page/SkeletonPlaceholder';
import { Spin } from '#/components/page/Spin';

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
