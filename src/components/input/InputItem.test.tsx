import { render, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { TextInputItem } from '#/components/input/InputItem';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { TextInputView } from '#/components/input/TextInputView';

test('a row has its field under the name of its title', async () => {
  const onChangeText = jest.fn();
  render(
    <>
      <TextInputItem title="备注" required onChangeText={onChangeText} maxLength={3} />
      <NumberInputItem title="库存" value={12} editable={false} />
    </>,
  );
  await userEvent.type(screen.getByRole('textbox', { name: '备注' }), '加急件!');
  expect(onChangeText).toHaveBeenLastCalledWith('加急件');
  screen.getByText('*');
  const fixed = screen.getByRole<HTMLInputElement>('textbox', { name: '库存' });
  expect(getComputedStyle(fixed).color).toBe('rgb(153, 153, 153)');
  expect(fixed.readOnly).toBe(true);
});

test('a field with a keyboard of digits takes full-width ones', async () => {
  const onChangeText = jest.fn();
  render(<TextInputItem title="重量" keyboardType="numeric" onChangeText={onChangeText} />);
  await userEvent.type(screen.getByRole('textbox'), '１２。５');
  expect(onChangeText).toHaveBeenLastCalledWith('12.5');
});

describe('a field that reads as text', () => {
  test('starts from its value when touched and reports on every leaving', async () => {
    const onChangeText = jest.fn();
    const { rerender } = render(<TextInputView value="旧" placeholder="简称" onChangeText={onChangeText} />);
    // The owner's value may have changed since the field was first drawn.
    rerender(<TextInputView value="新" placeholder="简称" onChangeText={onChangeText} />);
    await userEvent.click(screen.getByText('新'));
    await userEvent.tab();
    expect(onChangeText.mock.calls).toEqual([['新']]);
    await userEvent.click(screen.getByText('新'));
    await userEvent.keyboard('名{Enter}');
    await waitFor(() => expect(onChangeText).toHaveBeenLastCalledWith('新名'));
    // The owner has not stored the text.
    screen.getByText('新');
  });

  test('reached by the keyboard alone it is open for typing too', async () => {
    const onChangeText = jest.fn();
    render(<TextInputView placeholder="简称" onChangeText={onChangeText} />);
    await userEvent.tab();
    await userEvent.keyboard('米');
    expect(screen.queryByText('简称')).toBeNull();
    await userEvent.tab();
    expect(onChangeText.mock.calls).toEqual([['米']]);
  });
});
