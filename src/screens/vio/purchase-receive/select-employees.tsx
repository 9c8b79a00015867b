import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { type Employee, getClientEmployees } from '#/services/partners/wholesaleClients';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

/** Returns the employees, the user first. A receipt only stores the name, so each name is listed once. */
async function findSalesmen({ branchNum }: { branchNum: number }): Promise<Employee[]> {
  const { userName, userId } = getSession().user;
  const user = { employeeCode: userName, employeeName: userName, employeeNum: Number(userId), employeeActived: true };
  const salesmen = await getClientEmployees(branchNum, { offset: 0, limit: 10_000, orderType: '业务员' });
  return [...new Map([user, ...salesmen].map((employee) => [employee.employeeName, employee])).values()];
}

const SelectSalesman = MultiSelect.create<Employee, { branchNum: number }>(findSalesmen, {
  keyExtractor: ({ employeeName }) => employeeName,
  labelExtractor: ({ employeeName }) => employeeName,
  filter: ({ employeeName }, text) => employeeName === getSession().user.userName || mentions(text, employeeName),
});

export const StackScreen = defineScreen({
  name: 'vio/purchase-receive/select-employees',
  component: SelectSalesman,
  options: { title: $t({ defaultMessage: '选择业务员' }) },
});
