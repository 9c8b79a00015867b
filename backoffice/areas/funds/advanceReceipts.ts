import { cents } from '../../amounts';
import { area, takes } from '../../area';
import { complete } from '../../documentFields';
import type { Fields } from '../../documents';
import { clients } from '../../seed/chain';
import { CENTRE, sellerOf } from '../../seed/documents';
import type { World } from '../../world';
import { BANK, moneyRecord, moveAt, numberOnly } from './moneyRecords';

const RECORD = [
  ...['preSettlementNo', 'preSettlementDate', 'state', 'branchNum', 'branchName'],
  ...['accountBankNum', 'preSettlementPaid', 'preSettlementCreator'],
  ...['preSettlementCreateTime', 'preSettlementAuditor', 'preSettlementAuditTime'],
];
const HEAD_OFFICE = 99;
const wire = { head: 'preSettlement', names: { orderFid: 'preSettlementNo' } };

/** The prefix of the fields of orders that are paid in advance. */
const HEADS = { request: 'requestOrder', wholesale: 'wholesaleBook' };
type Paid = keyof typeof HEADS;
const orderFields = (kind: Paid): string[] =>
  ['Fid', 'Creator', 'CreateTime', 'TotalMoney', 'PreMoney'].map((name) => HEADS[kind] + name);

/** The code by which both kinds of lists find audited orders. */
const AUDITED = 3;
const auditedOrders = (world: World, kind: Paid, asked: Fields): Fields[] =>
  world
    .documents(kind)
    .find({ ...asked, orderState: AUDITED, limit: 1000 })
    .map(({ orderFid, orderCreator, orderCreateTime, orderTotalMoney, advanced = 0 }) => {
      const values = [orderFid, orderCreator, orderCreateTime, orderTotalMoney, advanced];
      return Object.fromEntries(orderFields(kind).map((field, i) => [field, values[i]]));
    });

/**
 * Pays the chosen orders one after the other, and returns what belongs into the account: the rest, and the money for
 * orders that were paid otherwise or, as requisitions, entered there when their goods were sent. Only an audited receipt
 * counts.
 */
function payOrders(world: World, kind: Paid, orders: Fields[] = [], received: number): number {
  const documents = world.documents(kind);
  let [left, kept] = [received, 0];
  for (const { [`${HEADS[kind]}Fid`]: number } of orders) {
    const order = documents.read(number);
    const { orderTotalMoney, advanced = 0, paidGoods = 0, requestOrderTransferState: state = '' } = order;
    const { orderPayMoney = 0 } = order;
    const part = Math.min(left, orderTotalMoney - advanced);
    const due = state.endsWith('发货') ? 0 : Math.max(0, world.payments.dueFor(order));
    const beyond = Math.max(0, part - due);
    kept += beyond;
    documents.note(number, {
      advanced: cents(advanced + part),
      paidGoods: cents(paidGoods + beyond),
      // The seller sees all that a client has paid for its order, which is also what it gets back.
      ...(kind === 'wholesale' && { orderPayMoney: cents(orderPayMoney + part - beyond) }),
    });
    world.payments.askForLess(number, part);
    left = cents(left - part);
  }
  return cents(left + kept);
}

const fromStores = moneyRecord('storeAdvance', {
  series: 'MY',
  rights: { make: '门店预收编辑' },
  branches: ['branchNum', 'centerBranchNum'],
  fields: [
    ...RECORD,
    'branchCode',
    'centerBranchNum',
    'centerBranchName',
    'centerBranchCode',
    'preSettlementPaymentType',
    'preSettlementMoney',
    { requestOrders: orderFields('request') },
  ],
  wire,
  filters: {
    accountBankNums: true,
    // Centres see what they have received, branches what they have paid, and head office all records.
    branchNum: ({ branchNum, centerBranchNum }, asking) => [branchNum, centerBranchNum, HEAD_OFFICE].includes(+asking),
  },
  header: ({ between }, { date }) => ({
    preSettlementDate: `${date()} 08:00:00`,
    branchNum: 21,
    branchName: '大学城店',
    branchCode: '021',
    centerBranchNum: CENTRE,
    centerBranchName: '城南配送中心',
    centerBranchCode: '002',
    accountBankNum: BANK.accountBankNum,
    preSettlementPaymentType: '转账',
    preSettlementPaid: between(5, 80) * 10,
    preSettlementMoney: 0,
    requestOrders: [],
  }),
  onAudit({ requestOrders, preSettlementPaid, preSettlementNo: orderFid, ...receipt }, world) {
    const { branchNum, centerBranchNum, accountBankNum } = receipt;
    moveAt(world, centerBranchNum, accountBankNum, preSettlementPaid);
    const left = payOrders(world, 'request', requestOrders, preSettlementPaid);
    if (left > 0) world.payments.enter('加盟店预收', { orderFid, branchNum }, left);
  },
});

/** What the client's account calls an advance receipt. */
const ADVANCE = '客户预收';

const fromClients = moneyRecord('clientAdvance', {
  series: 'KY',
  rights: { make: '客户预收编辑' },
  branches: ['branchNum'],
  fields: [
    ...RECORD,
    'clientFid',
    'clientCode',
    'preSettlementClientName',
    'accountBankName',
    'preSettlementBank',
    'preSettlementBankAccount',
    { wholesaleBooks: orderFields('wholesale') },
  ],
  wire: { ...wire, names: { ...wire.names, clientName: 'preSettlementClientName' } },
  filters: { accountBankNums: true, clientFids: true },
  header: ({ pick, between }, sample) => ({
    preSettlementDate: `${sample.date()} 08:00:00`,
    branchNum: sellerOf(sample),
    clientFid: pick(clients).clientFid,
    accountBankNum: BANK.accountBankNum,
    accountBankName: BANK.accountBankName,
    preSettlementBank: BANK.accountBankBank,
    preSettlementBankAccount: BANK.accountBankNo,
    preSettlementPaid: between(5, 20) * 100,
    wholesaleBooks: [],
  }),
  onAudit({ wholesaleBooks, preSettlementPaid, preSettlementNo: orderFid, clientFid, ...receipt }, world) {
    moveAt(world, receipt.branchNum, receipt.accountBankNum, preSettlementPaid);
    const left = payOrders(world, 'wholesale', wholesaleBooks, preSettlementPaid);
    if (left > 0) world.payments.enter(ADVANCE, { orderFid, clientFid }, left);
  },
});

/** Books money that a client has paid beyond the price of a document as an advance receipt in the client's account. */
export function keepForClient(world: World, { branchNum, clientFid }: Fields, money: number, name: string): void {
  const { accountBankNum, accountBankName } = BANK;
  const receipt = { preSettlementDate: world.time(), branchNum, clientFid, accountBankNum, accountBankName };
  const { orderFid } = world
    .documents('clientAdvance')
    .save(complete({ ...receipt, preSettlementPaid: money, wholesaleBooks: [] }, world), {
      creator: name,
      auditor: name,
    });
  world.payments.enter(ADVANCE, { orderFid, clientFid }, money);
}

/** Returns money to the client that its order no longer needs. */
export function keepBeyond(world: World, order: Fields, needed: number, name: string): void {
  const { orderFid, orderPayMoney = 0 } = order;
  if (orderPayMoney <= needed) return;
  keepForClient(world, order, cents(orderPayMoney - needed), name);
  world.documents('wholesale').note(orderFid, { orderPayMoney: needed });
}

const ofStores = area({
  prefix: '/vireon-center/v2/settlement/',
  payload: 'data',
  calls: {
    'POST innerPreSettlement/find': fromStores.find,
    'GET innerPreSettlement/read': fromStores.read,
    'POST innerPreSettlement/saveAndAudit': numberOnly(fromStores.save),
    'POST innerPreSettlement/delete': fromStores.remove,
    'POST requestOrder/findAudit': takes(['inBranchNums', 'centerBranchNum'], ({ body }, world) => ({
      data: auditedOrders(world, 'request', { branchNums: body.inBranchNums, outBranchNum: body.centerBranchNum }),
    })),
  },
});

const ofClients = area({
  prefix: '/vireon-whs/quorix.whs.app.',
  payload: 'result',
  snake: true,
  calls: {
    'POST clientpresettlement.find': fromClients.find,
    'GET clientpresettlement.read': fromClients.read,
    'POST clientpresettlement.saveOrUpdate': numberOnly(fromClients.save),
    'POST clientpresettlement.delete': fromClients.remove,
    'POST wholesalebook.find2': takes(
      ['clientFids', 'branchNum', 'dateStart', 'dateEnd', 'dateType', 'limit'],
      ({ body: { dateStart, dateEnd, ...asked } }, world) => ({
        content: auditedOrders(world, 'wholesale', { ...asked, dateFrom: dateStart, dateTo: dateEnd }),
      }),
    ),
  },
});

/** Advance receipts of shops and of wholesale clients. */
export const advanceReceipts = [ofStores, ofClients];
