import { answers, area, type Handler, takes } from '../../area';
import { complete } from '../../documentFields';
import { documentKind } from '../../documentKind';
import type { Fields } from '../../documents';
import { CENTRE } from '../../seed/documents';

const accounts = [
  { accountBankNum: 1, accountBankName: '现金', accountBankNo: '', accountBankBank: '', accountBankBalance: 12_000 },
  {
    accountBankNum: 2,
    accountBankName: '基本户',
    accountBankNo: '6222020000001234567',
    accountBankBank: '工商银行人民路支行',
    accountBankBalance: 386_500.5,
  },
];

const RECORD = [
  'preSettlementNo',
  'preSettlementDate',
  'branchNum',
  'branchName',
  'branchCode',
  'supplierNum',
  'preSettlementSupplierName',
  'state',
  'preSettlementPaid',
  'preSettlementPaymentType',
  'accountBankNum',
  'accountBankName',
  'supplierBankAccountName',
  'preSettlementBank',
  'preSettlementBankAccount',
  'preSettlementTaxNo',
  'preSettlementCreator',
  'preSettlementCreatorTime',
  'preSettlementAuditor',
  'preSettlementAuditTime',
] as const;

const prepayments = documentKind('supplierPrepay', {
  series: 'YF',
  states: { making: [1, '制单'], audited: [2, '审核'], void: [5, '作废'] },
  branches: ['branchNum'],
  trade: 'Purchase',
  wire: {
    head: 'preSettlement',
    names: {
      orderFid: 'preSettlementNo',
      orderCreateTime: 'preSettlementCreatorTime',
      supplierName: 'preSettlementSupplierName',
    },
  },
  filters: {
    payerNum: ({ supplierNum }, wanted) => supplierNum === Number(wanted),
    accountBankNums: true,
  },
  header: ({ between }) => ({
    branchNum: CENTRE,
    supplierNum: between(101, 108),
    preSettlementPaid: between(5, 80) * 100,
    preSettlementPaymentType: '转账',
    accountBankNum: 2,
    accountBankName: '基本户',
    supplierBankAccountName: '老账户',
    preSettlementBank: '农业银行',
    preSettlementBankAccount: '622848000000000',
    preSettlementTaxNo: '',
    details: [],
  }),
});

const recordOf = (document: Fields): Fields => Object.fromEntries(RECORD.map((field) => [field, document[field]]));

/** A record of money, which has no lines. */
const save: Handler<Fields> = ({ body, account }, world) => {
  const { preSettlementNo: id, auditFlag, state: _, ...sent } = body;
  return world
    .documents('supplierPrepay')
    .save(complete(sent, world), { id, creator: account.name, auditor: auditFlag ? account.name : undefined });
};

/** Money that is paid and received outside of orders. */
export const settlement = area({
  prefix: '/vireon-center/v2/settlement/',
  payload: 'data',
  calls: {
    'POST accountBank/findall': () => accounts,
    'GET paymentType/find': () => ['现金', '转账', '支票'].map((paymentTypeName) => ({ paymentTypeName })),
    'GET supplierPreSettlement/readSupplier': takes(['supplierNum'], ({ query }, world) => {
      const supplierNum = Number(query.supplierNum);
      const name = world.suppliers.find((each) => each.supplierNum === supplierNum)?.supplierName;
      return {
        supplierTaxNo: `91320000${supplierNum}`,
        supplierAccountDetails: ['农业银行', '工商银行'].map((supplierBank, i) => ({
          supplierBankAccountName: name,
          supplierBank,
          supplierBankAccount: `62${i}${supplierNum}0000`,
          supplierBankDefaultFlag: i === 1,
        })),
      };
    }),
    'POST supplierPreSettlement/find': answers(prepayments.find, (rows) => rows.map(recordOf)),
    'GET supplierPreSettlement/read': answers(prepayments.read, recordOf),
    'POST supplierPreSettlement/saveAndAudit': takes([...RECORD, 'auditFlag'], (incoming, world) => ({
      preSettlementNo: save(incoming, world).orderFid,
    })),
    'POST supplierPreSettlement/delete': prepayments.remove,
  },
});

export const accountBanks = area({
  prefix: '/vireon-center/v2/basic/accountBank/',
  payload: 'content',
  calls: { 'GET find': takes(['branchNum', 'queryField'], () => accounts) },
});
