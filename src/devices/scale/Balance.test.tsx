import { fireEvent, render, screen } from '@testing-library/react';
import { Balance } from '#/devices/scale/Balance';

let weigh: (weight: number, unit: string) => boolean | void;
jest.mock('#/devices/scale/ScaleReader', () => ({
  ScaleReader: ({ onData }: { onData: typeof weigh }) => {
    weigh = onData;
    return null;
  },
}));

test('the tare is taken off exactly, and stays for the next line', () => {
  const onChange = jest.fn(() => 0);
  const { unmount } = render(<Balance value={0.3} onChange={onChange} />);
  const tare = () => screen.getByRole<HTMLInputElement>('textbox', { name: '自定义皮重' });
  fireEvent.change(tare(), { target: { value: '0.1' } });
  expect(onChange).toHaveBeenLastCalledWith(0.2);
  expect(weigh(0.3, 'kg')).toBe(false);
  expect(onChange).toHaveBeenLastCalledWith(0.2);
  onChange.mockReturnValueOnce(1);
  expect(weigh(2.5, 'kg')).toBe(true);
  expect(onChange).toHaveBeenLastCalledWith(2.4);

  onChange.mockClear();
  for (const nothing of [Number.NaN, 0, 0.1]) expect(weigh(nothing, 'kg')).toBe(false);
  expect(onChange).not.toHaveBeenCalled();

  unmount();
  render(<Balance value={2} onChange={onChange} />);
  expect(tare().value).toBe('0.1');
  fireEvent.change(tare(), { target: { value: '' } });
  expect(onChange).toHaveBeenLastCalledWith(2.1);
});
