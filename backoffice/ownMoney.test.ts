import { getFundAccounts, getReadBalance } from '#/services/fund/fundAccountService';
import { getHfDataNew } from '#/services/fund/fundFlowService';
import {
  confirmSms,
  getBalance,
  getUncheckedReceiptOrders,
  receiptorderPayorappeal,
} from '#/services/fund/fundPaymentService';
import { where } from '#/services/fund/fundQuery';
import { getBills } from '#/trade/fund/bill/billsService';
import { getContactBills } from '#/trade/fund/contact/contactService';
import { payers } from '#backoffice/seed/payments';
import { openBackOffice, signInAs } from '#test/tradeOffice';

const SHOP = payers[0].parties;
const all = { page: 1, size: 1000, query_dtos: [] };
const statement = (query_dtos = [where('business_type', 'EQUAL', '商品')]) => getContactBills({ ...all, query_dtos });

test.each([
  ['小周', ['人民路店汇付账户'], 860.5, true],
  ['李老板', ['李记餐饮汇付账户'], 900, false],
])('%s sees the money of nobody else, whoever is asked about', async (name, names, held, hasOrders) => {
  const office = openBackOffice();
  signInAs(office, name);
  expect((await getFundAccounts(all)).map((account) => account.name)).toEqual(names);
  expect((await getUncheckedReceiptOrders({})).length > 0).toBe(hasOrders);
  for (const { parties } of payers) {
    const asked = { business_types: ['商品'], dst_unit_id: parties.dst_unit_id };
    expect((await getBalance(asked))?.amount).toBe(held);
    const isOwn = names.includes(parties.dst_account_name);
    const found = await statement([where('dst_unit_id', 'EQUAL', parties.dst_unit_id)]);
    expect((found?.content ?? []).length > 0).toBe(isOwn);
    const read = getReadBalance(parties.dst_account_id);
    if (!isOwn) await expect(read).rejects.toThrow('资金账户不存在');
    else expect((await read)?.withdraw_available_amount).toBeGreaterThan(0);
  }
  const bills = getBills({ branchNum: 21, outBranchNum: 2, dateFrom: '', dateTo: '', accountTypes: '' });
  await expect(bills).rejects.toThrow('您没有该门店的权限');
  const foreign = office.world.payments.raise(payers[1]!.parties);
  const paying = receiptorderPayorappeal({ id: foreign.id, cash: 0, transfer: true });
  await expect(paying).rejects.toThrow('付款单不存在');
});

test('what is paid from an account leaves it, and stands in its flows and in the statement', async () => {
  const office = openBackOffice();
  signInAs(office, '小周');
  const before = await statement();
  const { id } = office.world.payments.raise({ total_amount: 2468.3 });
  await receiptorderPayorappeal({ id, cash: 1667.8, transfer: true, pay_type: 'TRANSFER' });
  await confirmSms({ order_id: id, order_type: '收款单', sms_code: '123456' });

  const { dst_account_id: account } = SHOP;
  expect((await getReadBalance(account))?.withdraw_available_amount).toBe(3532.2);
  const today = office.world.time().slice(0, 10).replaceAll('-', '');
  const [newest] = await getHfDataNew({ app_id: '', out_sub_id: account, page: 1, size: 10, date: today });
  expect(newest).toMatchObject({ total_amt: 166_780, debit_type: 'D', balance_amt: 353_220 });
  const after = await statement();
  expect(after?.content?.slice(0, 2)).toMatchObject([
    { id, order_type: '付款单', order_amount: 1667.8, balance: 60 },
    { order_type: '应付单', order_amount: -2468.3 },
  ]);
  expect(after?.content?.slice(2)).toEqual(before?.content);
  expect(after?.responses).toMatchObject({ amount: 60, end_amount: 60, start_amount: before?.responses?.start_amount });
});
