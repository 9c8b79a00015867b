import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ComponentProps } from 'react';
import { type DateQueryValue, Queries } from '#/components/filter/Queries';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { navigate } from '#/services/navigation/rootNavigation';
import { bindPlainSession } from '#test/wire';

jest.mock('#/services/navigation/rootNavigation', () => ({
  navigate: jest.fn(),
  navigationRef: { getCurrentRoute: () => ({ key: 'picker' }), addListener: () => () => {} },
}));

const changed = jest.fn();
/** Waits for slides and dialogs to end. */
const settle = () => act(() => jest.advanceTimersByTime(400));
const choose = (tab: string) => {
  fireEvent.click(screen.getByRole('radio', { name: tab }));
  settle();
};
const step = (name: '上一期' | '下一期') => fireEvent.click(screen.getByRole('button', { name }));
const marked = () => screen.queryByRole('radio', { checked: true })?.textContent;
interface Opened {
  multiple?: boolean;
  onChange: (branches: { branchName: string }[]) => void;
  onClose: (start: string, end: string) => void;
}
/** The parameters of the screen that was opened last. */
const opened = () => jest.mocked(navigate).mock.lastCall?.[1] as Opened;

const draw = (props: Partial<ComponentProps<typeof Queries>> = {}, dateFrom = '') => {
  bindPlainSession({ user: { dateFrom } });
  const view = (more: typeof props = {}) => (
    <>
      <Queries onChange={changed} {...props} {...more} />
      <OverlayHost />
    </>
  );
  const { rerender } = render(view());
  return (more: typeof props) => rerender(view(more));
};

beforeEach(() => {
  jest.useFakeTimers({ now: new Date('2024-05-10T14:30:00') }); // a Friday
  changed.mockClear();
});
afterEach(() => {
  settle();
  jest.useRealTimers();
});

test.each(['周', '月', '年'])('the earliest day holds for %s', (tab) => {
  draw({ selectYear: true }, '2024-05-09 08:00:00');
  choose(tab);
  expect(screen.getByRole('alertdialog').textContent).toContain('系统允许最早查询时间为2024-05-09');
  expect(marked()).toBe('日');
  expect(changed).not.toHaveBeenCalled();
});

test('a first tab that reaches back too far is not marked', () => {
  draw({ defaultValue: { type: '年', start: '2024-01-01' }, selectYear: true }, '2024-05-09 08:00:00');
  expect(screen.getByRole('alertdialog')).toBeTruthy();
  expect(marked()).toBeUndefined();
});

test('tabs choose a period up to today, arrows the ones beside it', () => {
  draw();
  step('下一期');
  expect(screen.getByRole('alertdialog').textContent).toContain('开始时间不可晚于当前时间');
  expect(changed).not.toHaveBeenCalled();
  choose('月');
  expect(changed).toHaveBeenLastCalledWith({ start: '2024-05-01', end: '2024-05-10', type: '月' });
  step('上一期');
  expect(changed).toHaveBeenLastCalledWith({ start: '2024-04-01', end: '2024-04-30', type: '月' });
  step('下一期');
  expect(changed).toHaveBeenLastCalledWith({ start: '2024-05-01', end: '2024-05-10', type: '月' });
});

test('a period in the future stays whole on the way back', () => {
  draw({ defaultValue: { start: '2024-07-01', end: '2024-07-31', type: '月' }, limitTime: false });
  step('上一期');
  expect(changed).toHaveBeenLastCalledWith({ start: '2024-06-01', end: '2024-06-30', type: '月' });
  step('上一期');
  expect(changed).toHaveBeenLastCalledWith({ start: '2024-05-01', end: '2024-05-10', type: '月' });
});

test('of two tabs pressed in a row only the last is asked for', () => {
  draw();
  fireEvent.click(screen.getByRole('radio', { name: '周' }));
  act(() => jest.advanceTimersByTime(50));
  choose('月');
  expect(changed.mock.calls).toEqual([[{ start: '2024-05-01', end: '2024-05-10', type: '月' }]]);
  expect(marked()).toBe('月');
});

test('days of the user’s own, bounded and checked', async () => {
  draw({ timeSpan: 31, startMinDate: new Date('2024-04-25T00:00:00') }, '2024-04-20 00:00:00');
  choose('自定义');
  expect(opened()).toMatchObject({ start: '2024-05-10', end: '2024-05-10', timeSpan: 31 });
  await act(async () => opened().onClose('2024-04-01', '2024-04-10'));
  expect(changed).not.toHaveBeenCalled();
  // The days were refused, so the figures are still those of today.
  expect(marked()).toBe('日');
  choose('自定义');
  await act(async () => opened().onClose('2024-05-01', '2024-05-10'));
  expect(changed).toHaveBeenLastCalledWith({ start: '2024-05-01', end: '2024-05-10', type: '自定义' });
  expect(marked()).toBe('自定义');
  step('上一期');
  expect(screen.getAllByRole('alertdialog').at(-1)?.textContent).toContain('2024-04-2');
  expect(changed).toHaveBeenCalledTimes(1);
});

test('the bar follows a period that the screen restores', () => {
  const redraw = draw({ value: { start: '2024-05-10', end: '2024-05-10', type: '日' } });
  redraw({ value: { start: '2024-04-01', end: '2024-04-30', type: '月' } });
  expect(marked()).toBe('月');
  step('上一期');
  expect(changed.mock.calls).toEqual([[{ start: '2024-03-01', end: '2024-03-31', type: '月' }]]);
  // The screen has not stored the value yet: the bar shows the chosen one.
  redraw({ value: { start: '2024-04-01', end: '2024-04-30', type: '月' } });
  expect(screen.getByText('2024-03-01至2024-03-31')).toBeTruthy();
});

test('a disabled bar goes back to its default and only shows it', () => {
  const redraw = draw({ defaultValue: { start: '2024-05-01', end: '2024-05-02' } });
  step('上一期');
  redraw({ disabled: true });
  expect(screen.getByText('2024-05-01至2024-05-02')).toBeTruthy();
  expect(screen.queryAllByRole('radio')).toEqual([]);
  expect(screen.queryByRole('button', { name: '上一期' })).toBeNull();
});

test('a new period keeps the branches, new branches keep the period', async () => {
  bindPlainSession();
  const names = ['东门店', '西门店', '南门店', '北门店'].map((branchName, branchNum) => ({ branchNum, branchName }));
  const value: DateQueryValue = { start: '2024-05-10', end: '2024-05-10', type: '日' };
  const bar = (branches: typeof names) => <Queries.Branch value={{ ...value, branches }} onChange={changed} multiple />;
  const { rerender } = render(bar(names.slice(0, 3)));
  step('上一期');
  expect(changed).toHaveBeenLastCalledWith({
    start: '2024-05-09',
    end: '2024-05-09',
    type: '日',
    branches: names.slice(0, 3),
  });
  fireEvent.click(screen.getByRole('button', { name: '东门店,西门店,南门店' }));
  expect(opened().multiple).toBe(true);
  await act(async () => opened().onChange(names));
  expect(changed).toHaveBeenLastCalledWith({ ...value, branches: names });
  rerender(bar(names));
  expect(screen.getByRole('button', { name: '多家门店' })).toBeTruthy();
});
