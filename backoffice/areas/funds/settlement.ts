import { area, takes } from '../../area';
import { buyer } from '../../seed/documents';
import { BANK, branchAccounts, moneyRecord, numberOnly } from './moneyRecords';

const prepayments = moneyRecord('supplierPrepay', {
  series: 'YF',
  branches: ['branchNum'],
  fields: [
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
  ],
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
  header: ({ between }, _, __, place) => ({
    branchNum: buyer(place).branchNum,
    supplierNum: between(101, 108),
    preSettlementPaid: between(3, 10) * 100,
    preSettlementPaymentType: '转账',
    accountBankNum: BANK.accountBankNum,
    accountBankName: BANK.accountBankName,
    supplierBankAccountName: '老账户',
    preSettlementBank: '农业银行',
    preSettlementBankAccount: '622848000000000',
    preSettlementTaxNo: '',
  }),
});

/** Money that is paid and received outside of orders. */
export const settlement = area({
  prefix: '/vireon-center/v2/settlement/',
  payload: 'data',
  calls: {
    'POST accountBank/findall': () => branchAccounts,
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
    'POST supplierPreSettlement/find': prepayments.find,
    'GET supplierPreSettlement/read': prepayments.read,
    'POST supplierPreSettlement/saveAndAudit': numberOnly(prepayments.save, 'preSettlementNo'),
    'POST supplierPreSettlement/delete': prepayments.remove,
  },
});
