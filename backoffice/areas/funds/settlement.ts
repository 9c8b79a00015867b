import { area, takes } from '../../area';
import { suppliersBefore } from '../../seed/chain';
import { inTurn } from '../../seed/documents';
import { BANK, branchAccounts, moneyRecord, moveAt, numberOnly } from './moneyRecords';

/** The banks of a supplier, and its account at each. */
const BANKS = ['农业银行', '工商银行'];
const accountAt = (bank: number, supplierNum: number): string => `62${bank}${supplierNum}0000`;
const taxNumber = (supplierNum: number): string => `91320000${supplierNum}`;

const prepayments = moneyRecord('supplierPrepay', {
  series: 'YF',
  rights: { make: '供应商预付编辑' },
  branches: ['branchNum'],
  fields: [
    ...['preSettlementNo', 'preSettlementDate', 'branchNum', 'branchName', 'branchCode', 'supplierNum'],
    ...['preSettlementSupplierName', 'state', 'preSettlementPaid', 'preSettlementPaymentType'],
    ...['accountBankNum', 'accountBankName', 'supplierBankAccountName', 'preSettlementBank'],
    ...['preSettlementBankAccount', 'preSettlementTaxNo', 'preSettlementCreator'],
    ...['preSettlementCreatorTime', 'preSettlementAuditor', 'preSettlementAuditTime'],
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
  header: ({ between }, sample) => {
    const supplierNum = between(101, 108);
    return {
      branchNum: inTurn(sample).branchNum,
      preSettlementDate: `${sample.date()} 00:00:00`,
      supplierNum,
      preSettlementPaid: between(3, 10) * 100,
      preSettlementPaymentType: '转账',
      accountBankNum: BANK.accountBankNum,
      accountBankName: BANK.accountBankName,
      supplierBankAccountName: suppliersBefore.find((each) => each.supplierNum === supplierNum)!.supplierName,
      preSettlementBank: BANKS[0],
      preSettlementBankAccount: accountAt(0, supplierNum),
      preSettlementTaxNo: taxNumber(supplierNum),
    };
  },
  onAudit: ({ branchNum, accountBankNum, preSettlementPaid }, world) =>
    moveAt(world, branchNum, accountBankNum, -preSettlementPaid),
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
        supplierTaxNo: taxNumber(supplierNum),
        supplierAccountDetails: BANKS.map((supplierBank, i) => ({
          supplierBankAccountName: name,
          supplierBank,
          supplierBankAccount: accountAt(i, supplierNum),
          supplierBankDefaultFlag: i === 1,
        })),
      };
    }),
    'POST supplierPreSettlement/find': prepayments.find,
    'GET supplierPreSettlement/read': prepayments.read,
    'POST supplierPreSettlement/saveAndAudit': numberOnly(prepayments.save),
    'POST supplierPreSettlement/delete': prepayments.remove,
  },
});
