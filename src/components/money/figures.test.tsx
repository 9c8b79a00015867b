import { act, fireEvent, render, screen } from '@testing-library/react';
import { ListCard } from '#/components/list/ListCard';
import { Gallery } from '#/components/media/Gallery';
import { FundTable } from '#/components/money/FundTable';
import { Summary } from '#/components/money/Summary';
import { CardTabs } from '#/components/page/CardTabs';
import { CollapseCard } from '#/components/page/CollapseCard';
import { Timer } from '#/components/page/Timer';
import { Text } from '#/components/text/Text';
import { withoutIcons } from '#test/pageText';

test.each([
  [{ value: 120, prevValue: 100 }, '120.00环比20.00%环比额20.00'],
  [{ value: 80, prevValue: 100, isYoY: true, unit: '元' }, '80.00元同比-20.00%同比额-20.00元'],
  [{ value: 1234.5, precision: 0 }, '1,235环比--环比额1,235'],
  [{ value: 3, prevValue: 1, precision: 0, comparedDays: '12-23' }, '3环比 12-23200.00%环比额2'],
  [{ value: 0.3, prevValue: 0.1, precision: 1 }, '0.3环比200.00%环比额0.2'],
])('a figure beside an earlier one: %p', (figure, text) => {
  const { container } = render(<Summary name="" {...figure} />);
  expect(withoutIcons(container.textContent)).toBe(text);
});

test('cards take presses once they are loaded', () => {
  const onPress = jest.fn();
  const data = [{ name: '营业额' }, { name: '毛利' }];
  const { rerender } = render(<CardTabs.Summary loading data={data} onPress={onPress} />);
  fireEvent.click(screen.getAllByRole('button')[1]!);
  expect(onPress).not.toHaveBeenCalled();
  rerender(<CardTabs.Summary data={data} onPress={onPress} />);
  fireEvent.click(screen.getByRole('button', { name: /毛利/ }));
  expect(onPress.mock.calls).toEqual([[{ item: data[1], index: 1 }]]);
});

test('a touched cell marks its row in every column, and a second touch clears it', () => {
  const cellTouch = jest.fn();
  const columns = [
    { title: '日期', dataIndex: 'date' },
    { title: '余额', dataIndex: 'rest' },
  ] as const;
  const data = [
    { date: '周一', rest: 1 },
    { date: '周二', rest: 2 },
  ];
  render(<FundTable columns={columns} data={data} cellTouch={cellTouch} />);
  const marked = () => screen.queryAllByRole('button', { pressed: true }).map(({ textContent }) => textContent);
  const touch = (name: string) => fireEvent.click(screen.getByRole('button', { name }));
  touch('余额 1');
  expect(marked()).toEqual(['周一', '1']);
  touch('日期 周二');
  expect(marked()).toEqual(['周二', '2']);
  touch('余额 2');
  expect(marked()).toEqual([]);
  expect(cellTouch.mock.calls[0]).toEqual([1, 'rest', 0]);
});

test('empty lists say so', () => {
  render(<ListCard title="排行" headerRight={<Text>更多</Text>} data={[]} renderItem={() => null} />);
  expect(['暂无数据', '更多'].every((text) => screen.getByText(text))).toBe(true);
});

test('a card opens and closes with its header', () => {
  const onChange = jest.fn();
  render(
    <CollapseCard title="明细" defaultActive={false} onChange={onChange}>
      <Text>内容</Text>
    </CollapseCard>,
  );
  expect(screen.queryByText('内容')).toBeNull();
  fireEvent.click(screen.getByRole('button', { name: '明细', expanded: false }));
  expect(screen.getByText('内容')).toBeTruthy();
  expect(onChange).toHaveBeenCalledWith(true);
});

test('an empty list of pictures counts before addresses', () => {
  const pictures = (gallery: React.ReactElement) => render(gallery).container.querySelectorAll('img').length;
  expect(pictures(<Gallery images={[]} urls={['a', 'b']} />)).toBe(0);
  expect(pictures(<Gallery urls={['a', 'b']} />)).toBe(2);
  expect(pictures(<Gallery />)).toBe(0);
});

test('timers under one clock move together', () => {
  jest.useFakeTimers({ now: new Date('2026-07-01T08:00:00') });
  const { container } = render(
    <Timer.Provider duration={60_000}>
      <Timer time="2026-07-02 10:05:00" />
      <Timer time="2026-07-01 08:00:30" outOfTime={<Text>已超时</Text>} />
      <Timer time="2026/07/01 07:00" format="YYYY/MM/DD HH:mm" />
    </Timer.Provider>,
  );
  expect(container.textContent).toBe('1天02小时05分0天00小时00分0天01小时00分');
  act(() => jest.advanceTimersByTime(60_000));
  expect(container.textContent).toBe('1天02小时04分已超时0天01小时01分');
  jest.useRealTimers();
});
