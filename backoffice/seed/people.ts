import type { Account } from '../area';
import { before } from '../clock';
import { clientFundRights, staffRights } from './privileges';

/** The roles of shop staff, with whom dashboards are shared. */
export const shopRoles = [
  { id: 1, name: '店长' },
  { id: 2, name: '店员' },
];

const password = 'demo1234';
const store = { password, kind: 'STORE', bookCode: '10001' } as const;
/** The rights of shop staff, who also hand over mall orders and see shared figures. */
const staff = {
  role: '店员',
  privileges: staffRights,
  fundRights: [],
  mallRights: ['微商城订单-编辑'],
  reports: ['仪表盘-查询'],
};
const client = {
  role: '批发客户',
  password,
  kind: 'WHOLESALE' as const,
  bookCode: '10001',
  mallRights: [],
  reports: [],
};

/** Applications to become users of the company, one in each state. */
export const applicationsBefore = (moment: number) =>
  (
    [
      ['CREATED', '王小满', '13700000001', {}],
      ['APPLIED', '李晓', '13700000002', {}],
      ['AUDITED', '小周', '13800000005', { app_types: ['ZOR2'], exists_flag: true, password: undefined }],
      ['REJECTED', '周舟', '13700000004', { reject_reason: '该门店已满员' }],
    ] as const
  ).map(([state, name, phone, others], i) => ({
    id: 101 + i,
    name,
    phone,
    state,
    password: password as string | undefined,
    exists_flag: false,
    type: 'NORMAL',
    branch_id: 911,
    branch: { code: '011', name: '人民路店' },
    roles: [2],
    app_types: ['VIO'] as readonly string[],
    settings: {},
    creator: { name: '陈晨' },
    create_at: before(moment, i + 1, '10:20:00'),
    ...(i > 1 && { auditor: { name: '陈晨' }, audit_at: before(moment, i, '16:40:00') }),
    ...others,
  }));

export const accounts: Account[] = [
  { ...store, userCode: '13800000000', userId: 7001, name: '陈晨', role: '总部管理员' },
  { ...store, userCode: '13800000001', userId: 7002, name: '小林', branchNums: [11], ...staff },
  {
    ...store,
    userCode: '13800000002',
    userId: 7003,
    name: '小秦',
    role: '店员',
    refusal: { code: 20023, msg: '用户已停用，请联系管理员' },
  },
  {
    ...store,
    userCode: '13800000003',
    userId: 7004,
    name: '小魏',
    role: '店员',
    refusal: { code: 20030, msg: '用户未绑定门店，部分功能不可用' },
  },
  { ...store, userCode: '13800000004', userId: 7005, name: '何会计', role: '财务', mfa: true },
  { ...store, userCode: '13800000005', userId: 7006, name: '小周', role: '店长', branchNums: [11] },
  { ...store, userCode: '13800000006', userId: 7007, name: '老钱', role: '仓库主管', branchNums: [2, 11, 12, 21] },
  { ...store, userCode: '13800000000', userId: 8001, name: '陈晨', role: '总部管理员', bookCode: '10002' },
  { ...store, userCode: '13800000005', userId: 8002, name: '小周', role: '店长', branchNums: [11], bookCode: '10002' },
  {
    ...store,
    userCode: '13800000006',
    userId: 8003,
    name: '老钱',
    role: '仓库主管',
    branchNums: [2, 11, 12, 21],
    bookCode: '10002',
  },
  { ...store, userCode: '13800000007', userId: 7008, name: '阿丽', role: '总部管理员', bookCode: '10003' },
  {
    ...client,
    userCode: '13900000000',
    userId: 9001,
    name: '李老板',
    clientFid: 'C001',
    fundRights: clientFundRights,
  },
  { ...client, userCode: '13900000002', userId: 9002, name: '湖滨店长', clientFid: 'C002', fundRights: [] },
];

interface Book {
  name: string;
  scope: string;
  /** Book parameters that differ from the app's defaults. */
  setting?: Record<string, unknown>;
  /** The company has the goods centre for its goods records, and newer names of rights. */
  newInterface?: boolean;
}

export const books: Record<string, Book> = {
  10001: { name: '鲜果汇连锁', scope: 'scope-10001' },
  // The same chain with the opposite settings.
  10002: {
    name: '邻里优选',
    scope: 'scope-10002',
    setting: {
      branchReceiveUseInOrder: true,
      centerOutOrderGenerateBranchInOrderState: 1,
      appInOrderElectronicSign: true,
      branchInnerNotAllot: true,
      purchaseUseBoxDeposit: true,
    },
  },
  10003: { name: '新禾生活', scope: 'scope-10003', newInterface: true },
};
