import type { UserCenterBranchRecord } from '#/services/user/userCenterService';
import type { Openings } from '#test/phone/openings/opening';

const branch: UserCenterBranchRecord = {
  id: 911,
  name: '人民路店',
  code: '011',
  system_id: 11,
  enable: true,
  province: '浙江省',
  city: '杭州市',
  district: '上城区',
};
const bindUser = { app_user_num: 1, app_user_name: '赵燕', branch: { branch_num: 11, branch_name: '人民路店' } };
const saved = { type: 'success', title: '保存成功' } as const;

export const openings: Openings = {
  'common/retail/select-pos-auth': { params: { appUserNum: 1, value: 'all', onChange: () => {} } },
  'common/select-place': { params: { address: '人民路18号', onChange: () => {} } },
  'retail/pos-front-user/detail': { params: { id: 1 } },
  'retail/pos-grant-code/detail': { params: { bindUser } },
  'retail/pos-grant-code/password': { params: { bindUser } },
  'setting-center/branch-fee-management/branch-fee-detail': { params: { date: '202612', branch } },
  'setting-center/branch-fee-management/detail': { params: { data: branch } },
  'setting-center/branch-fee-management/new-branch-fee': { params: { branchData: branch } },
  'setting-center/branch-management/detail': { params: { userCenterBranch: branch } },
  'setting-center/branch-management/result': { params: saved },
  'setting-center/short-message-recharge/result': { params: saved },
  'setting-center/user-apply/result': { params: saved },
};
