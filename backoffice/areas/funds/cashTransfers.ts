import { cents } from '../../amounts';
import { answers, area, checkBranch, takes } from '../../area';
import { CASHIERS } from '../../bill';
import type { Fields } from '../../documents';
import { atShop } from '../../seed/documents';
import type { World } from '../../world';
import { branchAccounts, CASH, changeAt, moneyRecord, moveAt } from './moneyRecords';

/** Accounts of the head office that receive money from shops. */
const centralAccounts = [
  {
    accountBankNum: 901,
    accountBankName: '总部工行户',
    accountBankNo: '6222021001009901',
    accountBankBank: '工商银行',
  },
  {
    accountBankNum: 902,
    accountBankName: '总部农行户',
    accountBankNo: '6228480031009902',
    accountBankBank: '农业银行',
  },
].map((account) => ({ ...account, accountBankBalance: 125_000 }));
const HEAD_OFFICE = 99;

const accountsAt = (world: World, branchNum: number) =>
  (branchNum === HEAD_OFFICE ? centralAccounts : branchAccounts).map((account) => ({
    ...account,
    accountBankBalance: cents(account.accountBankBalance + changeAt(world, branchNum, account.accountBankNum)),
  }));

export const accountBanks = area({
  prefix: '/vireon-center/v2/basic/accountBank/',
  payload: 'content',
  calls: {
    'GET find': takes(['branchNum', 'queryField'], ({ query, account }, world) => {
      const { branchNum, queryField = '' } = query;
      // Every branch may pay head office.
      if (Number(branchNum) !== HEAD_OFFICE) checkBranch(account, branchNum!);
      return accountsAt(world, Number(branchNum)).filter(({ accountBankName }) => accountBankName.includes(queryField));
    }),
  },
});

/** The length of the day in a time. */
const DAY = 10;
const moves = moneyRecord('cashTransfer', {
  // The numbers of transfers have no prefix.
  series: '',
  states: { making: [1, '待审核'], audited: [2, '已审核'], void: [5, '已作废'] },
  branches: ['branchNum'],
  auditFlag: 'audit',
  fields: [
    ...['accountMoveNum', 'branchNum', 'outAccountBankNum', 'outAccountBankName', 'outAccountBankBalance'],
    ...['inAccountBankNum', 'inAccountBankName', 'inAccountBankNo', 'accountMoveMoney', 'accountMoveDate'],
    ...['accountMoveBizday', 'accountMoveOperator', 'accountMoveBillNo', 'accountMoveMemo'],
    ...['accountMoveCreator', 'accountMoveAuditor', 'orderStateCode', 'orderStateName'],
  ],
  wire: {
    head: 'accountMove',
    names: { orderFid: 'accountMoveNum', orderState: 'orderStateCode', orderStateName: 'orderStateName' },
  },
  filters: {
    dateStart: ({ accountMoveDate }, from) => accountMoveDate >= from.slice(0, DAY),
    dateEnd: ({ accountMoveDate }, to) => accountMoveDate <= to.slice(0, DAY),
    queryField: ({ inAccountBankName, accountMoveOperator }, text) =>
      `${inAccountBankName} ${accountMoveOperator}`.includes(text),
  },
  header: ({ pick, between }, { date }) => {
    const to = pick(centralAccounts);
    const day = date();
    const shop = atShop(pick);
    return {
      ...shop,
      outAccountBankNum: CASH.accountBankNum,
      outAccountBankName: CASH.accountBankName,
      inAccountBankNum: to.accountBankNum,
      inAccountBankName: to.accountBankName,
      inAccountBankNo: to.accountBankNo,
      accountMoveMoney: between(5, 16) * 100,
      accountMoveDate: day,
      accountMoveBizday: day.replaceAll('-', ''),
      accountMoveOperator: pick(CASHIERS[shop.branchNum]!).name,
      accountMoveBillNo: `HD${between(1000, 9999)}`,
      accountMoveMemo: '',
    };
  },
  read: (record, world) => ({
    ...record,
    accountMoveNum: Number(record.accountMoveNum),
    outAccountBankBalance: accountsAt(world, record.branchNum).find(
      ({ accountBankNum }) => accountBankNum === record.outAccountBankNum,
    )?.accountBankBalance,
  }),
  onAudit({ branchNum, outAccountBankNum, inAccountBankNum, accountMoveMoney }, world) {
    moveAt(world, branchNum, outAccountBankNum, -accountMoveMoney);
    moveAt(world, HEAD_OFFICE, inAccountBankNum, accountMoveMoney);
  },
});

/** Only the record itself has the balance of its account. */
const asRow = ({ outAccountBankBalance: _, ...row }: Fields): Fields => row;

/** Money that shops transfer to the head office. */
export const cashTransfers = area({
  prefix: '/vireon-center/v2/basic/accountMove/',
  payload: 'content',
  calls: {
    'POST find': answers(moves.find, (rows: Fields[]) => rows.map(asRow)),
    'GET findDetail/:id': moves.read,
    'POST saveOrUpdate': answers(moves.save, asRow),
  },
});
