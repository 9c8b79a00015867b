import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { copyText } from '#/services/platform/clipboard';
import { pressButton, shownRoute } from '#test/hands';
import { renderApp } from '#test/renderApp';

jest.mock('#/services/platform/clipboard', () => ({ copyText: jest.fn(async () => {}) }));

const answer = async (name: string) =>
  fireEvent.click(within(await screen.findByRole('alertdialog')).getByRole('button', { name }));

test('grants access, passes the code on and goes back', async () => {
  const onChange = jest.fn();
  await renderApp('homepage/authorization', { params: { onChange }, below: ['download/index'] });
  await screen.findByText('从确认起48小时内');
  await screen.findByRole('heading', { name: '授权确认' });

  await pressButton('确定');
  await screen.findByText('授权码846201');
  expect(onChange).toHaveBeenCalledWith({
    create: expect.any(String),
    expire: expect.any(String),
    shareCode: '846201',
  });
  await screen.findByRole('heading', { name: '取消授权' });
  await answer('复制');
  expect(copyText).toHaveBeenCalledWith('846201');
  await waitFor(() => expect(shownRoute()).toBe('download/index'));
});

test('ends it after a question; a failure leaves it as it was', async () => {
  const onChange = jest.fn();
  const userAuth = { create: '2026-05-01 08:00:30', shareCode: '7' };
  const { backOffice } = await renderApp('homepage/authorization', {
    params: { onChange, userAuth },
    below: ['download/index'],
  });
  await screen.findByText('~');

  backOffice.faults.push({ path: 'support.authorization.cancel', reply: { code: 9, msg: '服务繁忙' }, times: 1 });
  const end = async () => {
    await pressButton('确定');
    const question = await screen.findByText('请确认是否取消授权？');
    await answer('确定');
    await waitFor(() => expect(question.isConnected).toBe(false));
  };
  await end();
  await screen.findByText('服务繁忙');
  await answer('确定');
  await waitFor(() => expect(screen.queryByText('服务繁忙')).toBeNull());
  expect(onChange).not.toHaveBeenCalled();
  await screen.findByRole('heading', { name: '取消授权' });

  await end();
  await screen.findByText('取消授权成功');
  expect(onChange.mock.calls).toEqual([[]]);
  await waitFor(() => expect(shownRoute()).toBe('download/index'));
});
