import type { FundAccount, FundWithdrawal, HuifuCard } from '#/services/fund/fundAccountService';
import { before } from '../clock';
import { payer } from './payments';

export const fundAccounts: FundAccount[] = [
  {
    id: payer.dst_account_id,
    name: payer.dst_account_name,
    group: { name: payer.dst_group_name },
    enable: true,
    total_amount: 5200,
  },
  {
    id: 'F00000000001',
    name: '总部平安账户',
    group: { name: '鲜果汇资金组织' },
    enable: true,
    total_amount: 186_420.55,
  },
  { id: 'F00000000012', name: '湖滨店汇付账户', group: { name: '湖滨店资金组织' }, enable: false, total_amount: 0 },
];

export const huifuCards: HuifuCard[] = [
  { card_type: '1', bank_code: 'ICBC', card_name: '周敏', card_no: '6222020200011112222', status: 'N' },
];

export const withdrawalsBefore = (now: number): (FundWithdrawal & { account_id: string })[] =>
  (['SUCCESS', 'FAILED', 'SUCCESS'] as const).map((state, i) => ({
    id: `T${i + 1}`,
    account_id: payer.dst_account_id,
    request_id: `TX000${i + 1}`,
    state,
    amount: 500 + i * 250,
    actual_amount: state === 'SUCCESS' ? 500 + i * 250 : 0,
    operate_at: before(now, i * 3 + 1, '10:12:00'),
    operate_by_name: '陈晨',
    remark: '',
    transaction_no: `2024${i}8812`,
  }));
