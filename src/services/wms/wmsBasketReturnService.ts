import { backOffice } from '#/services/http/calls';

const wms = backOffice('/vireon-wms/v1/wms', 'data');

export interface Driver {
  userNum: number | string;
  personnelName: string;
}

interface DriverQuery {
  systemBookCode: string;
  dcBranchNum: number;
  userType: '驾驶员';
}

export const carTaskListUserManagement = wms.postList<Driver, DriverQuery>('/std/carTask/listUserManagement');
