import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { type Employee, type EmployeeQuery, getClientEmployees } from '#/services/partners/wholesaleClients';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { mentions } from '#/services/text/mentions';

const SelectEmployees = MultiSelect.create<Employee, EmployeeQuery>((query) => getClientEmployees(HEAD_OFFICE, query), {
  placeholder: () => $t({ defaultMessage: '输入名称或代码查询' }),
  keyExtractor: ({ employeeNum }) => employeeNum,
  labelExtractor: ({ employeeCode, employeeName }) => joined('|', employeeCode, employeeName),
  filter: ({ employeeCode, employeeName }, text) => mentions(text, employeeName, employeeCode),
});

export const StackScreen = defineScreen({
  name: 'common/select-employees',
  component: SelectEmployees,
  options: { title: $t({ defaultMessage: '选择员工' }) },
});
