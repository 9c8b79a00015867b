import { act, fireEvent, render, screen } from '@testing-library/react';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { navigate } from '#/services/navigation/rootNavigation';

jest.mock('#/services/navigation/rootNavigation', () => ({
  navigate: jest.fn(),
  navigationRef: { getCurrentRoute: () => ({ key: 'picker' }), addListener: () => () => {} },
}));

const storehouses = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ value: index + 1, label: `仓库${index + 1}` }));

test('many storehouses are chosen on a screen of their own', async () => {
  const onChange = jest.fn();
  const data = storehouses(16);
  const { rerender } = render(<SelectStorehouses title="仓库" data={data} value={99} disabled onChange={onChange} />);
  expect(screen.getByText('--')).toBeTruthy();
  fireEvent.click(screen.getByText('仓库'));
  expect(navigate).not.toHaveBeenCalled();

  rerender(<SelectStorehouses title="仓库" data={data} value={2} onChange={onChange} />);
  fireEvent.click(screen.getByRole('button'));
  const [route, params] = jest.mocked(navigate).mock.lastCall!;
  expect([route, params]).toMatchObject(['common/select-storehouses', { value: [data[1]], multiple: false, data }]);
  const choose = (params as { onChange: (options: object[]) => void }).onChange;
  await act(async () => choose([data[4]!]));
  expect(onChange).toHaveBeenCalledWith(5, data[4]);
});

test('a few are chosen in place', () => {
  jest.mocked(navigate).mockClear();
  render(<SelectStorehouses title="仓库" data={storehouses(15)} value={2} />);
  fireEvent.click(screen.getByRole('button', { name: /仓库2/ }));
  expect(navigate).not.toHaveBeenCalled();
});
