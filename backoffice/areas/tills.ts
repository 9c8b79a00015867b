import { area, takes } from '../area';
import { CASHIERS, WAYS } from '../bill';
import { WEIGHING_PREFIX } from '../seed/goods';

export const levels = [
  { id: -1, rank: 0, name: '散客' },
  { id: 31, rank: 1, name: '普通会员' },
  { id: 32, rank: 2, name: '银卡会员' },
  { id: 33, rank: 3, name: '金卡会员' },
];

/** Settings of tills, and records to choose from for them. */
const retail = area({
  prefix: '/vireon-retail/quorix.retail.business.',
  payload: 'result',
  snake: true,
  calls: {
    'GET customerleveltype.find': () => levels,
    // The cashiers of a shop are its salesmen, too. No branches mean all of them.
    'POST employee.find': takes(['branchNums', 'employeeKind'], ({ body: { branchNums, employeeKind } }) =>
      Object.entries(CASHIERS)
        .filter(([shop]) => employeeKind === '销售员' && (!branchNums.length || branchNums.includes(Number(shop))))
        .flatMap(([, cashiers]) => cashiers)
        .map(({ userId, name }) => ({ employeeNum: userId, employeeName: name })),
    ),
    'GET pospaymenttypes.read': () => ({
      paymentTypes: Object.keys(WAYS).map((paymentTypeName) => ({ paymentTypeName })),
    }),
    'POST branch.group.find': () => [
      { branchGroupNum: 1, branchGroupName: '社区店' },
      { branchGroupNum: 2, branchGroupName: '校园店' },
    ],
    'GET retailbusinessparam.read': (_, world) => ({
      priceAdjustmentCheckPolicy: false,
      notAllowHigherCenter: false,
      ...(world.kept.get('retailSettings') as object | undefined),
    }),
    'GET possaleparam.read': () => ({
      chooseBarType: 1,
      lengthOfMoney: 5,
      lengthOfWeight: 5,
      precisionOfMoney: 2,
      precisionOfWeight: 3,
      prefixOfWeightItem: WEIGHING_PREFIX,
      changePriceCodeIdentifier: '99',
    }),
    'POST weblog.save': takes(['action', 'module', 'memo'], () => null),
    'POST monitoring.readezopenurl': takes(
      ['branchNum', 'terminalId', 'startTime', 'endTime'],
      ({ body: { terminalId } }) => ({
        url: encodeURIComponent(`ezopen://open.ys7.com/${terminalId}/1.rec`),
        token: 'at.replay',
        type: '萤石',
      }),
    ),
  },
});

export const memberCardTypes = [
  { typeCode: '01', typeName: '储值卡' },
  { typeCode: '02', typeName: '员工卡' },
];
export const schedules = [
  { policyScheduleId: 1, policyScheduleName: '元旦档' },
  { policyScheduleId: 2, policyScheduleName: '春节档' },
];

const center = area({
  prefix: '/vireon-center/v2/',
  payload: 'content',
  calls: {
    'GET card/cardUserType/find': () => memberCardTypes,
    'GET pos/policySchedule/find': takes(['offset', 'limit'], () => schedules),
  },
});

export const tills = [retail, center];
