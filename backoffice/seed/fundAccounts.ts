import type { FundAccount, FundWithdrawal, HuifuCard } from '#/services/fund/fundAccountService';
import { before } from '../clock';
import { COLLECTING, type Payer, payers } from './payments';

/** The payment channels of accounts; 汇付 for others. */
export const accountChannels: Record<string, string> = {
  F00000000001: '平安',
  F00000000021: '中信银行',
  F00000000022: '一账通-中信',
  F00000000023: '一账通-平安',
  F00000000024: '银联商务',
  F00000000025: '扫呗',
  F00000000026: '中国农业银行',
  F00000000027: '微信',
};

const accountOf = ({ parties }: Payer, total_amount: number): FundAccount => ({
  id: parties.dst_account_id,
  name: parties.dst_account_name,
  group: { name: parties.dst_group_name },
  enable: total_amount > 0,
  total_amount,
});
const [shop, ...others] = payers;

export const fundAccounts: FundAccount[] = [
  accountOf(shop, 5200),
  {
    id: 'F00000000001',
    name: '总部平安账户',
    group: { name: '鲜果汇资金组织' },
    enable: true,
    total_amount: 92_420.55,
  },
  ...Object.entries(accountChannels)
    .slice(1)
    .map(([id, channel], i) => ({
      id,
      name: `总部${channel}账户`,
      group: { name: '鲜果汇资金组织' },
      enable: true,
      total_amount: 5000 + i * 650.5,
    })),
  ...others.map((payer, i) => accountOf(payer, i * 1300)),
  {
    id: COLLECTING,
    name: shop.parties.src_account_name,
    group: { name: shop.parties.src_group_name },
    enable: true,
    total_amount: 26_300,
  },
];

export const huifuCards: HuifuCard[] = [
  { card_type: '1', bank_code: 'ICBC', card_name: '周敏', card_no: '6222020200011112222', status: 'N' },
];

export const withdrawalsBefore = (now: number): (FundWithdrawal & { account_id: string })[] =>
  (['SUCCESS', 'FAILED', 'SUCCESS'] as const).map((state, i) => ({
    id: `T${i + 1}`,
    account_id: shop.parties.dst_account_id,
    request_id: `TX000${i + 1}`,
    state,
    amount: 500 + i * 250,
    actual_amount: state === 'SUCCESS' ? 500 + i * 250 : 0,
    operate_at: before(now, i * 3 + 1, '10:12:00'),
    operate_by_name: '陈晨',
    remark: '',
    transaction_no: `2024${i}8812`,
  }));
