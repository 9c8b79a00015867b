import { act, fireEvent, render, screen, waitFor } from '@testing-library/react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { SubmitFooter } from '#/components/button/SubmitFooter';
import { FooterInput } from '#/components/input/FooterInput';
import { Footer } from '#/components/page/Footer';
import { Text } from '#/components/text/Text';
import { deviceEvents } from '#/services/platform/deviceEvents';

test('a footer steps aside until the keyboard has gone, and the press that ends typing has met its button', async () => {
  render(
    <>
      <input />
      <Footer>
        <Text>让位</Text>
      </Footer>
      <Footer hidable={false}>
        <Text>不动</Text>
      </Footer>
    </>,
  );
  act(() => deviceEvents.emit('KEYBOARD_WILL_SHOW'));
  expect(screen.queryByText('让位')).toBeNull();
  expect(screen.getByText('不动')).toBeTruthy();
  fireEvent.focusOut(screen.getByRole('textbox'));
  expect(screen.queryByText('让位')).toBeNull();
  expect(await screen.findByText('让位')).toBeTruthy();
});

test('the totals stand beside the actions that there are', () => {
  const actions = [{ text: '保存' }, undefined, false as const, { text: '审核' }];
  const { rerender, container } = render(
    <ActionFooter money="8.00" count={1} amount={2} present={2} actions={actions} />,
  );
  expect(screen.getAllByRole('button').map(({ textContent }) => textContent)).toEqual(['保存', '审核']);
  expect(container.textContent).toBe('合计：¥8.00品项：1数量：2赠品：2保存审核');
  rerender(<ActionFooter money="***" count={1} amount={2} present={0} actions={[]} />);
  expect(container.textContent).toBe('合计：¥***品项：1数量：2');
  rerender(<ActionFooter left={null} actions={actions} />);
  expect(container.textContent).toBe('保存审核');
});

test('a submit button may stand alone', () => {
  const { container } = render(<SubmitFooter left={null} center={null} right="申诉" onSubmit={() => {}} />);
  expect(container.textContent).toBe('申诉');
});

test('a disabled submit button does nothing', () => {
  const onSubmit = jest.fn();
  const { rerender } = render(<SubmitFooter disabled right="确定" onSubmit={onSubmit} />);
  fireEvent.click(screen.getByRole('button', { name: '确定' }));
  expect(onSubmit).not.toHaveBeenCalled();
  rerender(<SubmitFooter onSubmit={onSubmit} />);
  fireEvent.click(screen.getByRole('button', { name: '提交' }));
  expect(onSubmit).toHaveBeenCalledTimes(1);
});

test('a reply is handed over once and leaves an empty field', () => {
  const onSubmit = jest.fn();
  render(<FooterInput placeholder="写回复" onSubmit={onSubmit} />);
  const field = screen.getByRole<HTMLTextAreaElement>('textbox', { name: '写回复' });
  const submit = () => fireEvent.click(screen.getByRole('button', { name: '确定' }));
  submit();
  fireEvent.change(field, { target: { value: ' 好 ' } });
  submit();
  submit();
  expect(onSubmit.mock.calls).toEqual([[' 好 ']]);
  expect([field.value, field.maxLength]).toEqual(['', 125]);
});

test('a reply that was not sent comes back, before what was typed meanwhile', async () => {
  render(<FooterInput placeholder="写回复" onSubmit={async () => false} />);
  const field = screen.getByRole<HTMLTextAreaElement>('textbox', { name: '写回复' });
  fireEvent.change(field, { target: { value: '已收到' } });
  fireEvent.click(screen.getByRole('button', { name: '确定' }));
  fireEvent.change(field, { target: { value: '谢谢' } });
  await waitFor(() => expect(field.value).toBe('已收到\n谢谢'));
});
