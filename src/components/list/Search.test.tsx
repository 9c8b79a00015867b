import { act, fireEvent, render, screen } from '@testing-library/react';
import { createRef } from 'react';
import { Text, type TextInput } from 'react-native';
import type { ListViewRef } from '#/components/list/ListView';
import { Search } from '#/components/list/Search';
import { SearchBar } from '#/components/list/SearchBar';

interface Shop {
  name: string;
}

const shops = ['朝阳门店', '海淀门店', '华东仓库'].map((name) => ({ name }));
const draw = ({ item }: { item: Shop }) => <Text>{item.name}</Text>;
const type = (text: string) => fireEvent.change(screen.getByRole('textbox'), { target: { value: text } });
const pass = (milliseconds: number) => act(() => jest.advanceTimersByTimeAsync(milliseconds));
const rows = () => screen.queryAllByRole('listitem').map((row) => row.textContent);

beforeEach(() => void jest.useFakeTimers());
afterEach(() => void jest.useRealTimers());

test('what was typed is searched for once typing pauses', async () => {
  const fetch = jest.fn(async ({ keywords }: { keywords: string }) =>
    shops.filter(({ name }) => name.includes(keywords)),
  );
  render(<Search fetch={fetch} renderItem={draw} preSearch />);
  await pass(0);
  expect(rows()).toHaveLength(3);

  type('门');
  await pass(900);
  type('门店 ');
  await pass(900);
  expect(fetch).toHaveBeenCalledTimes(1);
  await pass(100);
  expect(fetch).toHaveBeenCalledTimes(2);
  expect(fetch).toHaveBeenLastCalledWith({ keywords: '门店', page: 1, limit: 20 });
  expect(rows()).toEqual(['朝阳门店', '海淀门店']);

  fireEvent.click(screen.getByRole('button', { name: '清除' }));
  await pass(1000);
  expect(rows()).toHaveLength(3);
});

test('without keywords nothing is loaded and the last results stay', async () => {
  const fetch = jest.fn(async () => shops);
  const list = createRef<ListViewRef<Shop>>();
  render(<Search fetch={fetch} renderItem={draw} preSearch noFetchWhenNoKeywords listRef={list} />);
  await act(async () => void list.current?.fetch());
  expect(fetch).not.toHaveBeenCalled();

  type('门');
  await pass(1000);
  type('');
  await pass(1000);
  expect(fetch).toHaveBeenCalledTimes(1);
  expect(rows()).toHaveLength(3);
});

test('further pages belong to the results that are shown, also once the keywords are gone', async () => {
  const fetch = jest.fn(async ({ page }: { keywords: string; page: number }) => {
    if (page === 2) throw new Error('busy');
    return shops;
  });
  // When all rows of the first page are hidden, the list asks for the second at once.
  render(<Search fetch={fetch} renderItem={draw} noFetchWhenNoKeywords limit={3} hides={() => true} />);
  type('门');
  await pass(1000);
  type('');
  await pass(1000);
  fireEvent.click(screen.getByText('加载失败，点击重试'));
  await pass(0);
  expect(fetch.mock.calls.map(([{ keywords, page }]) => [keywords, page])).toEqual([
    ['门', 1],
    ['门', 2],
    ['门', 2],
  ]);
});

test('a search on the device loads nothing', async () => {
  const fetch = jest.fn(async () => shops);
  render(<Search fetch={fetch} renderItem={draw} preFetch filter={({ name }, text) => name.includes(text)} />);
  await pass(0);
  for (const [text, count] of [
    ['门店', 2],
    ['仓', 1],
    ['', 3],
  ] as const) {
    type(text);
    await pass(1000);
    expect(rows()).toHaveLength(count);
  }
  expect(fetch).toHaveBeenCalledTimes(1);
});

test('the clear button stands beside any text, and may keep quiet', () => {
  const onChange = jest.fn();
  const input = createRef<TextInput>();
  render(
    <SearchBar defaultValue="旧" onChange={onChange} onChangeText={fail} changeOnClear={false} inputRef={input} />,
  );
  expect(screen.getByRole('button', { name: '清除' })).toBeTruthy();
  type('新');
  fireEvent.click(screen.getByRole('button', { name: '清除' }));
  expect(screen.queryByRole('button')).toBeNull();
  expect(screen.getByRole<HTMLInputElement>('textbox').value).toBe('');
  expect(onChange.mock.calls).toEqual([['新']]);
});

test('a Chinese word is searched for when it is chosen, not by its sound', () => {
  const onChange = jest.fn();
  render(<SearchBar onChange={onChange} />);
  const field = screen.getByRole('textbox');
  for (const value of ['p', "ping'guo", '苹果']) fireEvent.input(field, { target: { value }, isComposing: true });
  fireEvent.compositionEnd(field);
  expect(onChange.mock.calls).toEqual([['苹果']]);
});

function fail(): never {
  throw new Error('only one of the two is told');
}
