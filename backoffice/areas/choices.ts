import type { OrderMemo } from '#/services/documents/orderMemoService';
import { type Account, area, PAGE, takes } from '../area';
import { stamp } from '../clock';
import { payersOf } from '../payers';
import type { World } from '../world';
import { FUND_QUERY, fundPage } from './funds/fundPage';

const employees = [
  { employeeNum: 1, employeeCode: 'Y01', employeeName: '赵燕', employeeActived: true },
  { employeeNum: 2, employeeCode: 'Y02', employeeName: '钱磊', employeeActived: true },
  { employeeNum: 3, employeeName: '孙丽', employeeActived: true },
  { employeeNum: 4, employeeCode: 'Y04', employeeName: '李娜（离职）', employeeActived: false },
];

/** Records of the wholesale service that are only chosen from. */
const wholesaleChoices = area({
  prefix: '/vireon-whs/quorix.whs.app.',
  payload: 'result',
  snake: true,
  calls: {
    'POST employee.find': takes(['branchNum', 'keywords', 'orderType=业务员', 'branchNums', ...PAGE], () => employees),
    'GET client.gettype': (_, { clients }) =>
      [...new Set(clients.map(({ clientType }) => clientType))].map((clientTypeName, place) => ({
        clientTypeName,
        clientTypeCode: String(place + 1),
        clientIsEnable: true,
      })),
  },
});

const agreements = takes(['branchNum', 'supplierNum', 'branchNums'], ({ query, body }) => {
  const { supplierNum = '' } = { ...query, ...body };
  return ['直供合同', '代销合同'].map((agreementName, place) => ({
    supplierAgreementNo: `HT${supplierNum}${place + 1}`,
    agreementName,
    managementStyleType: place ? '代销' : '购销',
  }));
});

const memosOf = (world: World, id: string) => (world.kept.get(`memos/${id}`) ?? []) as OrderMemo[];

/** Agreements with suppliers, and the remarks on a document. */
const centerChoices = area({
  prefix: '/vireon-center/v2/basic/',
  payload: 'content',
  calls: {
    'GET supplierAgreement/find': agreements,
    'POST supplierAgreement/find': agreements,
    'GET orderMemo/find/:id': ({ params }, world) => memosOf(world, params.id!),
    'POST orderMemo/save': takes(
      ['orderMemoBillNo', 'branchNum', 'orderMemoOperator', 'orderMemoContext'],
      ({ body }, world) => {
        const memo = { ...body, orderMemoTime: stamp(world.clock()) };
        world.kept.set(`memos/${body.orderMemoBillNo}`, [...memosOf(world, body.orderMemoBillNo), memo]);
        return memo;
      },
    ),
  },
});

const departments = area({
  prefix: '/vireon-wms/v1/wms/department/',
  payload: 'data',
  calls: {
    'GET list': takes(['systemBookCode'], () => [
      { posItemDepartmentName: '生鲜部', posItemDepartmentActived: true },
      { posItemDepartmentName: '食百部', posItemDepartmentActived: true },
      { posItemDepartmentName: '旧部门', posItemDepartmentActived: false },
    ]),
  },
});

/** The settlement units that the user sees. */
const unitsOf = (account: Account, world: World) =>
  payersOf(account, world).map(({ parties }) => ({
    id: parties.dst_unit_id,
    name: parties.dst_unit_name,
    group_id: 301,
  }));

const fundChoices = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'GET settlementtype.findlist': () => [
      { id: 1, name: '微信', category: 'CHANNEL' },
      { id: 2, name: '工商银行', category: 'BANK' },
      { id: 3, name: '现金', category: 'CASH' },
    ],
    'POST settlementunit.findall': takes(FUND_QUERY, ({ body, account }, world) =>
      fundPage(unitsOf(account, world), body),
    ),
  },
});

/** Records to choose from that no other area here needs. */
export const choices = [wholesaleChoices, centerChoices, departments, fundChoices];
