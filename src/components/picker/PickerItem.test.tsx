import { fireEvent, render, screen, waitFor, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type ReactNode, useState } from 'react';
import { OverlayHost } from '#/components/overlay/overlayHost';
import { DatePickerItem } from '#/components/picker/DatePickerItem';
import { PickerColsItem } from '#/components/picker/PickerColsItem';
import { PickerItem } from '#/components/picker/PickerItem';
import { ROW } from '#/components/wheel/Wheel';
import { onDay } from '#test/hands';

const show = (row: ReactNode) =>
  render(
    <>
      {row}
      <OverlayHost />
    </>,
  );

const press = (name: string | RegExp) => userEvent.click(screen.getByRole('button', { name }));
const wheel = (name: string) => screen.findByRole('listbox', { name });
const shown = (list: HTMLElement) => within(list).getByRole('option', { selected: true }).textContent;
const closed = () => waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());

/** Fires the events of a browser while the user scrolls a wheel. */
function roll(list: HTMLElement, row: number) {
  const scroller = list.firstElementChild!;
  fireEvent.wheel(scroller);
  scroller.scrollTop = row * ROW;
  fireEvent.scroll(scroller);
}

const states = [
  { value: 0, label: '全部' },
  { value: 1, label: '未审核' },
  { value: 2, label: '已审核' },
];

describe('one option of a list', () => {
  test('is chosen by a press, by keys or by rolling, and counts while the wheel still moves', async () => {
    const onChange = jest.fn();
    show(<PickerItem title="状态" data={states} value={1} onChange={onChange} />);

    await press('状态 未审核');
    await userEvent.click(await screen.findByRole('option', { name: '已审核' }));
    await press('确定');
    expect(onChange).toHaveBeenLastCalledWith(2, states[2]);
    await closed();

    await press('状态 未审核');
    const list = await wheel('状态');
    await waitFor(() => expect(document.activeElement).toBe(list));
    await userEvent.keyboard('{ArrowUp}{ArrowUp}{Enter}');
    expect(onChange).toHaveBeenLastCalledWith(0, states[0]);
    await closed();

    await press('状态 未审核');
    roll(await wheel('状态'), 1.6);
    await press('确定');
    expect(onChange).toHaveBeenLastCalledWith(2, states[2]);
    expect(onChange).toHaveBeenCalledTimes(3);
  });

  test('a wheel that turns to a pressed option does not choose what it passes', async () => {
    const onChange = jest.fn();
    show(<PickerItem title="状态" data={states} value={undefined} onChange={onChange} />);
    await press('状态 请选择');
    const list = await wheel('状态');
    await userEvent.click(screen.getByRole('option', { name: '已审核' }));
    const scroller = list.firstElementChild!;
    scroller.scrollTop = ROW;
    fireEvent.scroll(scroller);
    await press('确定');
    expect(onChange).toHaveBeenCalledWith(2, states[2]);
  });

  test('"取消" and the mask choose nothing', async () => {
    const onChange = jest.fn();
    const onDismiss = jest.fn();
    show(<PickerItem title="状态" data={states} dismissText="清空" onDismiss={onDismiss} onChange={onChange} />);
    for (const way of ['清空', '关闭弹窗']) {
      await press('状态 请选择');
      await wheel('状态');
      await press(way);
      await closed();
    }
    expect(onDismiss).toHaveBeenCalledTimes(1);
    expect(onChange).not.toHaveBeenCalled();
  });

  test('0 means that nothing is chosen, and a disabled row opens nothing and asks for nothing', () => {
    show(
      <>
        <PickerItem title="状态" data={states} value={0} />
        <PickerItem title="结算" data={states} value={2} disabled />
        <PickerItem title="来源" data={states} disabled />
        <DatePickerItem title="日期" mode="date" disabled />
      </>,
    );
    screen.getByText('请选择');
    expect(screen.getAllByText('--')).toHaveLength(2);
    expect(getComputedStyle(screen.getByText('已审核')).color).toBe('rgb(153, 153, 153)');
    expect(screen.queryByRole('button', { name: /结算/ })).toBeNull();
  });

  test('a row whose options are still on their way says so, in place of a wheel without any', () => {
    const { rerender } = show(<PickerItem title="状态" data={[]} isLoading />);
    screen.getByText('正在努力加载中...');
    expect(screen.queryByRole('button')).toBeNull();
    rerender(<PickerItem title="状态" data={states} isLoading />);
    screen.getByRole('button', { name: '状态 请选择' });
  });

  test('the choice goes to the handler that the row has by then', async () => {
    const calls: string[] = [];
    const row = (name: string) => (
      <>
        <PickerItem title="状态" data={states} value={1} onChange={() => calls.push(name)} />
        <OverlayHost />
      </>
    );
    const { rerender } = render(row('before'));
    await press(/状态/);
    await wheel('状态');
    rerender(row('now'));
    await press('确定');
    await waitFor(() => expect(calls).toEqual(['now']));
  });
});

test('in a cascade each wheel offers what the choice before it leads to', async () => {
  const tree = [
    {
      value: 'zj',
      label: '浙江',
      children: [
        { value: 'hz', label: '杭州' },
        { value: 'nb', label: '宁波' },
      ],
    },
    { value: 'sh', label: '上海' },
  ];
  const onChange = jest.fn();
  show(<PickerColsItem title="地区" data={tree} value={['zj', 'nb']} onChange={onChange} />);
  await press('地区 浙江 宁波');
  await wheel('地区 1');
  await userEvent.click(screen.getByRole('option', { name: '上海' }));
  expect(screen.queryByRole('listbox', { name: '地区 2' })).toBeNull();
  await press('确定');
  expect(onChange).toHaveBeenCalledWith(['sh'], tree);
});

test('an empty choice is not reported', async () => {
  const onChange = jest.fn();
  show(<PickerColsItem title="地区" data={[]} onChange={onChange} />);
  await press('地区 请选择');
  await screen.findByText('暂无数据');
  await press('确定');
  await closed();
  expect(onChange).not.toHaveBeenCalled();
});

function KeptDate() {
  const [value, setValue] = useState('2026-01-31');
  return <DatePickerItem title="日期" mode="date" value={value} onChange={setValue} />;
}

describe('dates', () => {
  test.each([
    ['date', 'YYYY-MM-DD HH:mm:ss', '2026-07-05 13:45:10', '2026-07-05', '日', '08日', '2026-07-08 13:45:10'],
    ['date', 'YYYY-MM-DD 23:59:59', '2026-07-05 23:59:59', '2026-07-05', '日', '08日', '2026-07-08 23:59:59'],
    ['month', 'YYYYMM', '202607', '2026-07', '月', '09月', '202609'],
    ['year', undefined, '2026', '2026', '年', '2028年', '2028'],
    ['datetime', undefined, '2026-07-05 08:05', '2026-07-05 08:05', '分', '59分', '2026-07-05 08:59'],
    ['time', 'HH', '08:05', '08:05', '时', '17', '17:05'],
  ] as const)('%s as %s', async (mode, format, value, text, unit, option, report) => {
    const onChange = jest.fn();
    show(<DatePickerItem title="时间" mode={mode} format={format} value={value} onChange={onChange} />);
    await press(`时间 ${text}`);
    await userEvent.click(within(await wheel(unit)).getByRole('option', { name: option }));
    await press('确定');
    expect(onChange).toHaveBeenCalledWith(report);
  });

  test('nothing outside the limits is offered', async () => {
    const onChange = jest.fn();
    show(
      <DatePickerItem
        title="日期"
        mode="date"
        value="2026-01-02"
        minDate="2026-02-10"
        maxDate={new Date(2026, 2, 3, 12)}
        onChange={onChange}
      />,
    );
    await press(/日期/);
    const options = async (unit: string) =>
      within(await wheel(unit))
        .getAllByRole('option')
        .map((row) => row.textContent);
    expect(await options('月')).toEqual(['02月', '03月']);
    expect(shown(await wheel('日'))).toBe('10日');
    await userEvent.click(screen.getByRole('option', { name: '03月' }));
    expect(await options('日')).toEqual(['01日', '02日', '03日']);
    await press('确定');
    expect(onChange).toHaveBeenCalledWith('2026-03-03');
  });

  test('a row that is left open overnight offers the new day', async () => {
    onDay('2026-12-30');
    show(<DatePickerItem title="日期" mode="date" maxDate="today" />);
    onDay('2026-12-31');
    await press(/日期/);
    expect(shown(await wheel('日'))).toBe('31日');
  });

  test('the 31st is there again after passing February', async () => {
    show(<KeptDate />);
    await press(/日期/);
    roll(await wheel('月'), 1);
    expect(shown(await wheel('日'))).toBe('28日');
    roll(await wheel('月'), 2);
    await press('确定');
    await screen.findByText('2026-03-31');
  });

  test('a disabled row shows its value and cannot be pressed', () => {
    show(<DatePickerItem title="日期" mode="month" format="YYYYMM" value="202607" disabled />);
    screen.getByText('2026-07');
    expect(screen.queryByRole('button')).toBeNull();
  });
});
