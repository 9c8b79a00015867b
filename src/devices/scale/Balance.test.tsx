import { fireEvent, render, screen } from '@testing-library/react';
import { Balance } from '#/devices/scale/Balance';

let weigh: (weight: number, unit: string) => boolean | void;
jest.mock('#/devices/scale/ScaleReader', () => ({
  ScaleReader: ({ onData }: { onData: typeof weigh }) => {
    weigh = onData;
    return null;
  },
}));

test('a tare is taken off what was weighed, exactly, and stays for the next line', () => {
  const onChange = jest.fn();
  const { unmount, rerender } = render(<Balance unit="公斤" onChange={onChange} />);
  const tare = () => screen.getByRole<HTMLInputElement>('textbox', { name: '自定义皮重' });
  const typeTare = (value: string) => fireEvent.change(tare(), { target: { value } });
  typeTare('0.1');
  expect(onChange).not.toHaveBeenCalled();
  weigh(2.5, 'kg');
  expect(onChange).toHaveBeenLastCalledWith(2.4);

  onChange.mockClear();
  for (const nothing of [Number.NaN, 0, 0.1]) weigh(nothing, 'kg');
  expect(onChange).not.toHaveBeenCalled();
  // Many users lift the goods off before they type the weight of the basket.
  typeTare('0.3');
  expect(onChange).toHaveBeenLastCalledWith(2.2);
  typeTare('3');
  expect(onChange).toHaveBeenLastCalledWith(0);

  onChange.mockClear();
  rerender(<Balance unit="公斤" entries={1} onChange={onChange} />);
  typeTare('0.1');
  unmount();
  render(<Balance unit="公斤" entries={1} onChange={onChange} />);
  expect(tare().value).toBe('0.1');
  typeTare('');
  expect(onChange).not.toHaveBeenCalled();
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
  // Many users lift the goods off before they add them up.
  expect(heard(0)).toEqual([]);
  rerender(<Balance unit="kg" entries={2} onChange={onChange} />);
  expect(heard(3, 3.1)).toEqual([3, 3.1]);
  rerender(<Balance unit="盒" entries={1} onChange={onChange} />);
  expect(heard(0, 3)).toEqual([]);
});

test('goods that the tare of the last line outweighs count once it is corrected, but not against a typed quantity', () => {
  const onChange = jest.fn();
  const { rerender } = render(<Balance unit="kg" onChange={onChange} />);
  const typeTare = (value: string) =>
    fireEvent.change(screen.getByRole('textbox', { name: '自定义皮重' }), { target: { value } });
  typeTare('2');
  weigh(1.5, 'kg');
  expect(onChange).not.toHaveBeenCalled();
  rerender(<Balance unit="kg" entries={1} onChange={onChange} />);
  typeTare('1');
  expect(onChange).not.toHaveBeenCalled();

  typeTare('2');
  weigh(0, 'kg');
  weigh(1.5, 'kg');
  typeTare('0.3');
  expect(onChange.mock.calls).toEqual([[1.2]]);
});
