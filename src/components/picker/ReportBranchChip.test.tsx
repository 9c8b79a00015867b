import { fireEvent, render, screen, waitFor } from '@testing-library/react';
import { pickBranches } from '#/components/picker/pickers';
import { ReportBranchChip } from '#/components/picker/ReportBranchChip';
import { bindPlainSession } from '#test/wire';

jest.mock('#/components/picker/pickers', () => ({ pickBranches: jest.fn() }));

const branch = (value: number) => ({ label: `店${value}`, value });

test.each([
  [[], 5, ['---']],
  [[1, 2, 3], 5, ['店1,店2,店3']],
  [[1, 2, 3, 4], 5, ['多家门店', '4/5']],
  [[1, 2, 3, 4], 4, ['多家门店']],
])('branches %j of %d read %j', (numbers, all, texts) => {
  bindPlainSession({ user: { branchs: Array(all).fill({ branchNum: 1, branchName: '' }) } });
  render(<ReportBranchChip value={numbers.map(branch)} onChange={() => {}} />);
  expect(screen.getByRole('button').textContent).toMatch(new RegExp(`${texts.join('')}$`));
});

test('what is picked comes back as names with numbers', async () => {
  const chosen = [{ branchNum: 12, branchName: '湖滨店', branchCode: '012' }];
  jest.mocked(pickBranches).mockResolvedValue(chosen);
  const onChange = jest.fn();
  render(<ReportBranchChip value={[branch(1)]} onChange={onChange} multiple />);
  fireEvent.click(screen.getByRole('button'));
  await waitFor(() => expect(onChange).toHaveBeenCalledWith([{ label: '湖滨店', value: 12 }]));
  expect(pickBranches).toHaveBeenCalledWith({ value: [{ branchNum: 1, branchName: '店1' }], multiple: true });
});
