import { forBookings, fromClient, intoAccount, receiptAtBranch } from '#/trade/fund/advanceReceipt/clientReceipt';
import type { AdvancedBooking, ClientReceipt } from '#/trade/fund/advanceReceipt/preClientSettlementService';
import type { StoreReceipt } from '#/trade/fund/advanceReceipt/preSettlementService';
import { paidBy, receivedBy } from '#/trade/fund/advanceReceipt/storeReceipt';

const order = { wholesaleBookFid: 'WB1' } as AdvancedBooking;
const receipt = {
  branchNum: 2,
  clientFid: 'C001',
  ...forBookings({}, [[order], 70]),
  ...intoAccount({ accountBankNum: 2, accountBankName: '基本户', accountBankBank: '工行', accountBankNo: '62' }),
} as ClientReceipt;

test('what belonged to another client or branch goes with it', () => {
  const other = { clientFid: 'C003', clientName: '食堂' };
  expect(fromClient(receipt, other)).toMatchObject({ wholesaleBooks: [], preSettlementPaid: 0 });
  expect({ ...receipt, ...fromClient(receipt, { ...other, clientFid: 'C001' }) }).toMatchObject({
    wholesaleBooks: [order],
    preSettlementPaid: 70,
  });

  // An amount that was typed without orders stays.
  const typed = { ...receipt, wholesaleBooks: [] };
  expect(fromClient(typed, other)).not.toHaveProperty('preSettlementPaid');
  expect(forBookings(typed, [[], 0])).toEqual({});
  expect(forBookings(receipt, [[], 0])).toMatchObject({ preSettlementPaid: 0 });

  expect({ ...receipt, ...receiptAtBranch(receipt, { branchNum: 2, branchName: '配送中心' }) }).toEqual(receipt);
  const moved = { ...receipt, ...receiptAtBranch(receipt, { branchNum: 11, branchName: '人民路店' }) };
  expect(moved).toMatchObject({ branchNum: 11, clientFid: '', wholesaleBooks: [], preSettlementPaid: 0 });
  expect([moved.accountBankNum, moved.preSettlementBank, moved.preSettlementBankAccount]).toEqual(
    Array(3).fill(undefined),
  );
});

test.each([
  [paidBy, 'branchNum'],
  [receivedBy, 'centerBranchNum'],
] as const)('requisitions are those of one branch to one centre: %p', (change, field) => {
  const store = { branchNum: 21, centerBranchNum: 2, requestOrders: [{}], preSettlementPaid: 9 } as StoreReceipt;
  const place = { branchNum: 12, branchName: '', branchCode: '' };
  expect(change(store, place)).toMatchObject({ [field]: 12, requestOrders: [], preSettlementPaid: 0 });
  expect(change(store, { ...place, branchNum: store[field] })).not.toHaveProperty('requestOrders');
  expect(change({ ...store, requestOrders: undefined }, place)).not.toHaveProperty('preSettlementPaid');
});
