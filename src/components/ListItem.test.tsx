import { fireEvent, render, screen } from '@testing-library/react';
import { ListItem } from '#/components/ListItem';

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
