import {
  accountChoices,
  withAccount,
  withBranch,
  withPrepaidSupplier,
  withSupplierInfo,
} from '#/trade/purchase/prepayment/supplierAccounts';
import { supplierPrepaySlice } from '#/trade/purchase/prepayment/supplierPrepay';

const account = (name: string, bank: string, isUsual = false) => ({
  supplierBankAccountName: name,
  supplierBank: bank,
  supplierBankAccount: `62${name}`,
  supplierBankDefaultFlag: isUsual,
});
const chosen = withPrepaidSupplier(supplierPrepaySlice.initialState, { supplierNum: 101, supplierName: '晨光乳业' });
const name = ({ record }: typeof chosen) => record.supplierBankAccountName;

test.each([
  ['the usual account', [account('甲', '农行'), account('乙', '工行', true)], '乙'],
  ['the first without a usual one', [account('甲', '农行'), account('乙', '工行')], '甲'],
  ['nothing without accounts', [], ''],
])('a chosen supplier brings %s', (_, supplierAccountDetails, expected) => {
  expect(name(withSupplierInfo(chosen, 101, { supplierAccountDetails }))).toBe(expected);
});

test('an account that the record names stays, and a late answer about another supplier does nothing', () => {
  const info = { supplierTaxNo: '91', supplierAccountDetails: [account('甲', '农行', true), account('乙', '农行')] };
  const saved = withAccount(withSupplierInfo(chosen, 101, info), info, 'supplierBankAccount', '62乙');
  expect(name(withSupplierInfo(saved, 101, info))).toBe('乙');
  expect(saved.record.preSettlementTaxNo).toBe('91');
  expect(withSupplierInfo(chosen, 102, info)).toBe(chosen);

  expect(accountChoices(info, 'supplierBank')).toEqual(['农行']);
  expect(name(withAccount(saved, info, 'supplierBank', '农行'))).toBe('甲');
  expect(withAccount(saved, info, 'supplierBank', '建行')).toBe(saved);

  const moved = withBranch(saved, { branchNum: 11, branchName: '人民路店', branchCode: '011' });
  expect(moved.record).toMatchObject({ supplierNum: 0, preSettlementSupplierName: '', preSettlementTaxNo: '' });
});
