import { MultiSelect } from '#/components/picker/MultiSelect';
import { getBranchesRange } from '#/services/branch/branchRange';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { employeeFind } from '#/trade/till/retailBusinessService';

interface Query {
  branch_nums?: number[];
}

const SelectSalesStaff = MultiSelect.create(async ({ branch_nums = getBranchesRange() }: Query) =>
  (await employeeFind({ branch_nums, employee_kind: '销售员' })).map((employee) => ({
    ...employee,
    label: employee.employee_name,
    value: employee.employee_num,
  })),
);

export const StackScreen = defineScreen({
  name: 'common/retail/select-sales-man',
  component: SelectSalesStaff,
  options: { title: $t({ defaultMessage: '选择销售员' }) },
});
