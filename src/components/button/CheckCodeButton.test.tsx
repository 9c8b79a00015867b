import { act, fireEvent, render, screen } from '@testing-library/react';
import { CheckCodeButton } from '#/components/button/CheckCodeButton';
import { sendCheckCode } from '#/services/user/resources';

jest.mock('#/services/user/resources');

test('a sent code has to be waited for, a failed one has not', async () => {
  jest.useFakeTimers();
  const onError = jest.fn();
  const { rerender } = render(<CheckCodeButton userId="7" onError={onError} />);
  const press = () => act(async () => void fireEvent.click(screen.getByRole('button')));
  await press();
  expect(sendCheckCode).not.toHaveBeenCalled();

  rerender(<CheckCodeButton userId="7" phone="138" onError={onError} />);
  jest.mocked(sendCheckCode).mockRejectedValueOnce(new Error('busy'));
  await press();
  expect(onError).toHaveBeenCalledTimes(1);
  expect(screen.getByText('发送验证码')).toBeTruthy();

  act(() => jest.advanceTimersByTime(400));
  jest.mocked(sendCheckCode).mockResolvedValueOnce();
  await press();
  expect(sendCheckCode).toHaveBeenLastCalledWith({ app_user_num: 7, phone: '138', type: 'Tamblo零售APP' });
  expect(screen.getByText('重新发送180s')).toBeTruthy();
  act(() => jest.advanceTimersByTime(179_000));
  expect(screen.getByText('重新发送1s')).toBeTruthy();
  act(() => jest.advanceTimersByTime(1000));
  expect(screen.getByText('发送验证码')).toBeTruthy();
  jest.useRealTimers();
});
