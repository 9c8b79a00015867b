import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { userEvent } from '@testing-library/user-event';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { Filter } from '#/components/filter/Filter';
import { FilterQuery } from '#/components/filter/FilterQuery';
import type { FilterField } from '#/components/filter/filterField';
import { useFilter } from '#/components/hooks/useFilter';
import { Text } from '#/components/text/Text';
import { navigate } from '#/services/navigation/rootNavigation';
import type { Option } from '#/services/text/sharedEnums';
import { bindPlainSession } from '#test/wire';

jest.mock('#/services/navigation/rootNavigation', () => ({
  navigate: jest.fn(),
  navigationRef: { getCurrentRoute: () => ({ key: 'picker' }), addListener: () => () => {} },
}));

interface Values {
  state?: number;
  kinds?: Option<string>[] | string;
  branches?: Option<number>[];
  supplier?: Option<number>;
  date?: number | [string, string];
  hidden?: string;
}

const [a, b] = [
  { value: 'a', label: '甲' },
  { value: 'b', label: '乙' },
];
const branch = (value: number) => ({ value, label: `门店${value}` });
const states = [
  { value: 0, label: '全部' },
  { value: 1, label: '待审核' },
];
const press = (name: string, role = 'button') => fireEvent.click(screen.getByRole(role, { name }));
const store = bindPlainSession({ user: { dateFrom: '2024-01-15 00:00:00' } }) as never;
const draw = (page: ReactNode) => render(<Provider store={store}>{page}</Provider>);

type Draw = (data: FilterField<Values>[], value: Values, confirm: jest.Mock) => ReactNode;
const sheets: [string, Draw][] = [
  ['Filter', (data, value, confirm) => <Filter data={data} value={value} onConfirm={confirm} />],
  ['FilterQuery', (data, value, confirm) => <FilterQuery data={data} value={value} onChange={confirm} />],
];

describe.each(sheets)('%s', (_, sheet) => {
  const open = (data: FilterField<Values>[], value: Values) => {
    const confirm = jest.fn();
    draw(sheet(data, value, confirm));
    return confirm;
  };

  test('chips choose one, or several in the order of the choice; other keys pass through', () => {
    const confirm = open(
      [
        { key: 'state', label: '状态', type: 'radio', group: states, after: () => ({ supplier: undefined }) },
        { key: 'kinds', label: '类型', type: 'checkbox', group: [a, b] },
      ],
      { state: 0, kinds: [], supplier: branch(3), hidden: 'x' },
    );
    press('全部', 'radio');
    press('确定');
    expect(confirm).toHaveBeenLastCalledWith({ state: 0, kinds: [], supplier: branch(3), hidden: 'x' });
    press('待审核', 'radio');
    press('乙', 'checkbox');
    press('甲', 'checkbox');
    press('确定');
    expect(confirm).toHaveBeenLastCalledWith({ state: 1, kinds: [b, a], supplier: undefined, hidden: 'x' });
    press('乙', 'checkbox');
    press('确定');
    expect(confirm.mock.lastCall[0].kinds).toEqual([a]);
  });

  test('a long choice shows nine and "更多"; giving up changes nothing', async () => {
    const choose = jest
      .fn()
      .mockRejectedValueOnce(new Error('gave up'))
      .mockResolvedValueOnce([branch(7)]);
    const ten = Array.from({ length: 10 }, (_, index) => branch(index));
    const confirm = open([{ key: 'branches', label: '门店', type: 'multi-select', group: choose }], { branches: ten });
    expect(screen.getAllByRole('checkbox')).toHaveLength(9);
    press('更多');
    await Promise.resolve();
    press('门店3', 'checkbox');
    expect(screen.getAllByRole('checkbox')).toHaveLength(9);
    press('选择');
    expect(choose.mock.lastCall[0].branches).toHaveLength(9);
    await waitFor(() => expect(screen.getAllByRole('checkbox')).toHaveLength(1));
    press('确定');
    expect(confirm).toHaveBeenCalledWith({ branches: [branch(7)] });
  });
});

test('a reset without defaults takes the first options, and keeps several choices several', () => {
  const confirm = jest.fn();
  draw(
    <Filter<Values>
      data={[
        { key: 'state', label: '状态', group: states },
        { key: 'kinds', label: '类型', group: [a, b] },
        { key: 'supplier', label: '供应商', group: async () => branch(1) },
      ]}
      value={{ state: 1, kinds: [a], supplier: branch(1), hidden: 'x' }}
      onConfirm={confirm}
    />,
  );
  press('重置');
  expect(confirm).toHaveBeenCalledWith({ state: 0, kinds: [], supplier: undefined });
  expect(screen.getByRole('radio', { name: '全部' }).getAttribute('aria-checked')).toBe('true');
});

test('a field that is out of place is hidden, and reported all the same', () => {
  const confirm = jest.fn();
  draw(
    <FilterQuery<Values>
      data={[
        { key: 'state', label: '状态', type: 'radio', group: states },
        { key: 'supplier', label: '供应商', type: 'select', group: async () => branch(1) },
      ]}
      value={{ state: 0, supplier: branch(1) }}
      effects={({ state }) => ({ supplier: { visible: state === 0 } })}
      onChange={confirm}
    />,
  );
  press('待审核', 'radio');
  expect(screen.queryByText('供应商')).toBeNull();
  press('确定');
  expect(confirm).toHaveBeenCalledWith({ state: 1, supplier: branch(1) });
});

describe('a field for a range of dates', () => {
  const chips = () => screen.getAllByRole('radio').map(({ textContent }) => textContent);
  const open = (field: Partial<FilterField<Values>>, date: Values['date'] = 1, confirm = jest.fn()) => {
    const data: FilterField<Values>[] = [{ key: 'date', label: '日期', type: 'duration-picker', ...field }];
    draw(<FilterQuery<Values> data={data} value={{ date }} onChange={confirm} />);
    return confirm;
  };

  test.each<[Partial<FilterField<Values>>, string]>([
    [{ extraProps: { timeSpan: 30 } }, '最近三天 最近一周 今日 本周'],
    [{ extraProps: { timeSpan: 180 } }, '最近三天 最近一周 最近一月 今日 本周 本月 上月 本季 上季'],
    [{ extraProps: { timeSpan: 2 }, group: [] }, '今日 明天 后天'],
    [{ extraProps: { timeSpan: 2, exceptFuture: true }, group: [] }, '今日'],
  ])('%j offers %s', (field, offered) => {
    open(field);
    expect(chips().join(' ')).toBe(offered);
  });

  test('days of the user’s own take the place of a preset', () => {
    const confirm = open({}, ['2024-02-01', '2024-02-03']);
    expect(screen.queryByRole('radio', { checked: true })).toBeNull();
    press('2024-02-01 2024-02-03');
    const [route, params] = jest.mocked(navigate).mock.lastCall as [string, Record<string, never>];
    expect(route).toBe('common/date-picker');
    expect(params).toMatchObject({ start: '2024-02-01', end: '2024-02-03', timeSpan: 365 });
    expect(params.startMinDate).toEqual(new Date('2024-01-15T00:00:00'));
    press('今日', 'radio');
    press('确定');
    expect(confirm).toHaveBeenCalledWith({ date: 4 });
  });
});

const changed = jest.fn();
function Screen() {
  const { state, modal, toggleModal } = useFilter<Values>({
    defaultValue: { state: 0 },
    data: [{ key: 'state', label: '状态', type: 'radio', group: states }],
    onChange: changed,
  });
  return (
    <>
      <Text onPress={toggleModal}>筛选{state.state}</Text>
      {modal}
    </>
  );
}

test('a screen keeps its filter, and each opening starts from it', async () => {
  const user = userEvent.setup();
  draw(<Screen />);
  await user.click(screen.getByText('筛选0'));
  await user.tab();
  await user.tab();
  await user.keyboard(' ');
  await user.click(screen.getByRole('button', { name: '确定' }));
  expect(changed).toHaveBeenCalledWith({ state: 1 });
  await user.click(screen.getByText('筛选1'));
  await user.click(await screen.findByRole('button', { name: '重置' }));
  expect(screen.getByText('筛选0')).toBeTruthy();
});
