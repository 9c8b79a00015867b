import { backOffice } from '#/services/http/calls';
import { mentions } from '#/services/text/mentions';

const whs = backOffice('/vireon-whs/quorix.whs.app.', 'result');

export interface Employee {
  employeeNum: number;
  employeeName: string;
  employeeCode?: string;
  employeeActived: boolean;
}

export interface EmployeeQuery {
  offset?: number;
  limit?: number;
  keywords?: string;
  /** Such as "业务员". */
  orderType?: string;
  branchNums?: string;
}

const findEmployees = whs.postList<Employee, EmployeeQuery & { branchNum: number }>('employee.find', {
  headers: ({ branchNum }) => ({ 'x-branch-nums': String(branchNum) }),
});

/** The employees at work in a branch. */
export async function getClientEmployees(branchNum: number, query: EmployeeQuery = {}): Promise<Employee[]> {
  const employees = await findEmployees({ ...query, branchNum });
  return employees.filter(
    ({ employeeActived, employeeName }) => employeeActived && mentions(query.keywords ?? '', employeeName),
  );
}

interface ClientType {
  clientTypeName: string;
  clientTypeCode: string;
  clientTypeParentCode?: string;
  clientIsEnable?: boolean;
}

export const getClientTypes = whs.getList<ClientType>('client.gettype');
