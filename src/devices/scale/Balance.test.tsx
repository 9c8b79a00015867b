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
  const onChange = jest.fn();
  const { unmount } = render(<Balance value={0.3} unit="公斤" onChange={onChange} />);
  const tare = () => screen.getByRole<HTMLInputElement>('textbox', { name: '自定义皮重' });
  fireEvent.change(tare(), { target: { value: '0.1' } });
  expect(onChange).toHaveBeenLastCalledWith(0.2);
  weigh(2.5, 'kg');
  expect(onChange).toHaveBeenLastCalledWith(2.4);

  onChange.mockClear();
  for (const nothing of [Number.NaN, 0, 0.1]) weigh(nothing, 'kg');
  expect(onChange).not.toHaveBeenCalled();

  unmount();
  render(<Balance value={2} unit="公斤" onChange={onChange} />);
  expect(tare().value).toBe('0.1');
  fireEvent.change(tare(), { target: { value: '' } });
  expect(onChange).toHaveBeenLastCalledWith(2.1);
});

test('what was entered stands until the scale is emptied and loaded again, and boxes take no weight', () => {
  const onChange = jest.fn();
  const { rerender } = render(<Balance unit="kg" onChange={onChange} />);
  const heard = (...weights: number[]) => {
    onChange.mockClear();
    for (const weight of weights) weigh(weight, 'kg');
    return onChange.mock.calls.flat();
  };
  expect(heard(1.5, 1.6)).toEqual([1.5, 1.6]);
  rerender(<Balance unit="kg" entries={1} onChange={onChange} />);
  expect(heard(1.7, 0.082)).toEqual([]);
  expect(heard(0, 2, 2.1)).toEqual([2, 2.1]);
  rerender(<Balance unit="盒" entries={1} onChange={onChange} />);
  expect(heard(0, 3)).toEqual([]);
});
