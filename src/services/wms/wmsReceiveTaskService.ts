import { backOffice } from '#/services/http/calls';

const wms = backOffice('/vireon-wms/v1/wms', 'data');

export interface WarehouseDepartment {
  posItemDepartmentName: string;
  posItemDepartmentActived: boolean;
}

export const getDepartments = wms.getList<WarehouseDepartment, { systemBookCode: string }>('/department/list');
