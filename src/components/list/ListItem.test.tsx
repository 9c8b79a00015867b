import { act, fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { ListItem } from '#/components/list/ListItem';
import { ChoiceTree } from '#/components/picker/ChoiceTree';

const color = (text: string) => getComputedStyle(screen.getByText(text)).color;

test('a row without a title marks nothing as required', () => {
  render(
    <>
      <ListItem title="" required extra="无标题" />
      <ListItem title={0} required />
    </>,
  );
  expect(screen.queryByText('*')).toBeNull();
  expect(screen.queryByText('0')).toBeNull();
});

test('a value is dark where an arrow says that it can be changed', () => {
  render(
    <>
      <ListItem title="数量" extra={12} arrow />
      <ListItem title="箱数" extra={0} />
    </>,
  );
  expect([color('12'), color('0')]).toEqual(['rgb(51, 51, 51)', 'rgb(102, 102, 102)']);
});

test('a row can be pressed when it has something to do', () => {
  const onPress = jest.fn();
  render(
    <>
      <ListItem title="仓库" extra="总仓" onPress={onPress} />
      <ListItem title="备注" onLongPress={() => {}} />
      <ListItem title="单号" />
    </>,
  );
  expect(screen.getAllByRole('button')).toHaveLength(2);
  fireEvent.click(screen.getByRole('button', { name: /仓库.*总仓/ }));
  expect(onPress).toHaveBeenCalledTimes(1);
});

test('the space bar ticks a row, but not when it opens what lies below it', async () => {
  const [onPress, onChange] = [jest.fn(), jest.fn()];
  const nodes = [{ key: 1, label: '华东', children: [{ key: 2, label: '上海', children: [] }] }];
  render(
    <>
      <ListItem role="radio" title="总仓" onPress={onPress} />
      <ChoiceTree nodes={nodes} chosen={new Set<number>()} onChange={onChange} />
    </>,
  );
  await userEvent.tab();
  await userEvent.keyboard(' ');
  expect(onPress).toHaveBeenCalledTimes(1);

  act(() => screen.getByRole('button', { name: '华东' }).focus());
  await userEvent.keyboard(' ');
  expect(screen.getByRole('checkbox', { name: '上海' })).toBeTruthy();
  expect(onChange).not.toHaveBeenCalled();
});
