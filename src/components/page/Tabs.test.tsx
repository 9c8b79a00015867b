import { act, fireEvent, render, screen } from '@testing-library/react';
import { TabBar } from '#/components/page/TabBar';
import { Tabs } from '#/components/page/Tabs';
import { Text } from '#/components/text/Text';

const press = (name: string) => fireEvent.click(screen.getByRole('tab', { name }));
const selected = () => screen.getByRole('tab', { selected: true }).textContent;

test('a bar shows counts, zero included, and ignores the active tab', () => {
  const onChange = jest.fn();
  const tabs = [{ title: '待审核', num: 0 }, { title: '已审核', num: 5 }, { title: '全部' }];
  render(<TabBar tabs={tabs} activeTab={1} onChange={onChange} />);
  expect(screen.getAllByRole('tab').map(({ textContent }) => textContent)).toEqual(['待审核(0)', '已审核(5)', '全部']);
  press('已审核(5)');
  expect(onChange).not.toHaveBeenCalled();
  press('全部');
  expect(onChange).toHaveBeenCalledWith(tabs[2], 2);
});

const names = ['一', '二', '三', '四', '五'];
const tabs = names.map((title) => ({ title }));
const pages = names.map((name) => <Text key={name}>第{name}页</Text>);
const drawn = () => names.filter((name) => screen.queryByText(`第${name}页`)).join('');

test.each([
  [false, '一二', '一二三四五'],
  [true, '一', '一四'],
])('pages are drawn when they are near (only visited ones: %p)', (fullLazyLoad, first, later) => {
  render(
    <Tabs tabs={tabs} lazyLoad fullLazyLoad={fullLazyLoad}>
      {pages}
    </Tabs>,
  );
  expect(drawn()).toBe(first);
  press('四');
  expect(drawn()).toBe(later);
});

test('when the active tab disappears, the last one takes its place', () => {
  const onChange = jest.fn();
  const draw = (count: number) => (
    <Tabs tabs={tabs.slice(0, count)} lazyLoad initialPage={4} onChange={onChange}>
      {pages.slice(0, count)}
    </Tabs>
  );
  const { rerender } = render(draw(5));
  rerender(draw(3));
  expect(selected()).toBe('三');
  expect(drawn()).toContain('三');
  expect(onChange).toHaveBeenCalledWith(tabs[2], 2);
});

test('a page is no higher than the pager: a list in it would load all its pages', () => {
  render(<Tabs tabs={tabs}>{pages}</Tabs>);
  expect(getComputedStyle(screen.getByRole('tabpanel')).flex).toBe('1');
});

const WIDTH = 390;

test('a swipe counts once, when the page stands still; a press is not counted again', () => {
  jest.useFakeTimers();
  Object.defineProperty(document.documentElement, 'clientWidth', { value: WIDTH });
  fireEvent(window, new Event('resize'));
  const onChange = jest.fn();
  render(
    <Tabs tabs={tabs} initialPage={2} onChange={onChange}>
      {pages}
    </Tabs>,
  );
  expect(selected()).toBe('三');
  // The scrolling element holds a row of places, each with a page.
  const pager = screen.getByRole('tabpanel').parentElement!.parentElement!.parentElement!;
  const scroll = (page: number, wait: number) => {
    pager.scrollLeft = page * WIDTH;
    fireEvent.scroll(pager);
    act(() => jest.advanceTimersByTime(wait));
  };
  scroll(2.6, 100);
  scroll(3, 100);
  expect(onChange).not.toHaveBeenCalled();
  act(() => jest.advanceTimersByTime(200));
  expect(onChange.mock.calls).toEqual([[tabs[3], 3]]);

  press('一');
  scroll(0, 500);
  expect(onChange.mock.calls.slice(1)).toEqual([[tabs[0], 0]]);
  jest.useRealTimers();
});

test.each([
  [['待配货', '待提货', '待发货', '已完成'], false],
  [['To assign', 'To pick up', 'Awaiting shipment', 'Done'], true],
])('titles of %j have room of their own: %p', (titles, scrolls) => {
  Object.defineProperty(document.documentElement, 'clientWidth', { value: WIDTH });
  fireEvent(window, new Event('resize'));
  render(<TabBar tabs={titles.map((title) => ({ title }))} activeTab={0} onChange={() => {}} />);
  const row = screen.getByRole('tablist').firstElementChild!;
  expect(getComputedStyle(row).overflowX === 'auto').toBe(scrolls);
});
