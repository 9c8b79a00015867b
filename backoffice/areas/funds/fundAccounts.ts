import { omit } from '#/services/http/pick';
import { type Account, area, needs, Refusal, takes } from '../../area';
import { moveMoney } from '../../movements';
import { accountOf, accountsOf } from '../../payers';
import { accountChannels } from '../../seed/fundAccounts';
import type { World } from '../../world';
import { FUND_QUERY, fundPage } from './fundPage';

const withdrawalsOf = (account: Account, world: World) => {
  const seen = new Set(accountsOf(account, world).map(({ id }) => id));
  return world.withdrawals.filter(({ account_id }) => seen.has(account_id));
};
const withdrawal = (account: Account, world: World, id: unknown) =>
  withdrawalsOf(account, world).find((each) => each.id === id);

const accounts = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'POST account.findbysearch': needs(
      ['资金账户', '付款单管理'],
      takes(FUND_QUERY, ({ body, account }, world) => fundPage(accountsOf(account, world), body)),
      'fundRights',
    ),
    'GET account.read': takes(['id'], ({ query, account }, world) => ({
      relate_groups: [accountOf(account, world, query.id).group],
    })),
    'GET account.readbalance': takes(['id'], ({ query, account }, world) => ({
      withdraw_available_amount: accountOf(account, world, query.id).total_amount,
    })),
    'GET other.readSettings': takes(['out_sub_id'], ({ query, account }, world) => ({
      app_id: '10001',
      channel_name: accountChannels[accountOf(account, world, query.out_sub_id).id] ?? '汇付',
      merchant_no: '6666000100020003',
      user_id: 'U501',
    })),
    'GET fundrechargeinfo.read': () => ({ info: '<p>请从已绑定的银行卡转账到收款账户，到账后自动入账。</p>' }),
    'GET ordersettings.read': () => ({ system_settings: { fund_balance_calculation_type: 1 } }),
    'GET settlementunit.wholesalerdefaultgroup': takes(['branch_id'], () => 301),
    'POST app.account.withdraw': takes(['money', 'dst_account_id', 'remark'], ({ body, account }, world) => {
      const { money, dst_account_id, remark } = body;
      const from = accountOf(account, world, dst_account_id);
      if (!(money > 0) || money > (from.total_amount ?? 0)) throw new Refusal('可提现余额不足');
      moveMoney(world, from, -money, '提现');
      const number = 100 + world.issue();
      world.withdrawals.unshift({
        id: `T${number}`,
        account_id: dst_account_id,
        request_id: `TX0${number}`,
        state: 'WITHDRAWING',
        amount: money,
        operate_at: world.time(),
        operate_by_name: account.name,
        remark,
      });
    }),
    'GET app.withdraw.findmonthneedappeal': takes(['account_id'], ({ query, account }, world) =>
      withdrawalsOf(account, world).flatMap(({ id, account_id, state }) =>
        account_id === query.account_id && state === 'WITHDRAWING' ? id : [],
      ),
    ),
    'POST app.withdraw.appeal': takes(['id'], ({ query, account }, world) => {
      const found = withdrawal(account, world, query.id);
      if (!found) throw new Refusal('提现单不存在');
      Object.assign(found, { state: 'SUCCESS', actual_amount: found.amount });
    }),
    'GET app.withdraw.findone': takes(['id'], ({ query, account }, world) => {
      const found = withdrawal(account, world, query.id);
      return found && omit(found, ['account_id']);
    }),
    'POST app.withdraw.findall': takes(FUND_QUERY, ({ body, account }, world) => ({
      content: fundPage(withdrawalsOf(account, world), body).content.map((found) => omit(found, ['account_id'])),
    })),
  },
});

const defaultGroup = area({
  prefix: '/fund-server/quorix.vio.',
  payload: 'result',
  calls: { 'GET defaultsrcgroup': takes(['branch_id'], () => ({ id: 301, name: '鲜果汇资金组织' })) },
});

/** The payment channel. Its own answer lies in `data` within the payload. */
const channel = area({
  prefix: '/trelix/huifunew/fund/quorix.trelix.huifunew.merchant.business.',
  payload: 'data',
  calls: {
    'GET bankbigamt.queryonestatus': takes(['user_id'], () => ({ data: { apply_status: 'Y' } })),
    'GET bankbigamt.openwithcardpay': takes(['user_id'], () => ({ data: {} })),
    'POST bindcard.quey': takes(['huifu_id'], (_, { huifuCards }) => ({ data: { card_list: huifuCards } })),
    'POST bindcard.bind': takes(
      ['huifu_id', 'card_type', 'bank_code', 'card_name', 'card_no', 'mobile_no'],
      ({ body }, { huifuCards }) => {
        const { huifu_id: _, mobile_no: __, ...card } = body;
        huifuCards.push({ ...card, status: 'N' });
      },
    ),
    'POST bindcard.unbind': takes(['card_no', 'huifu_id'], ({ body }, { huifuCards }) => {
      const place = huifuCards.findIndex(({ card_no }) => card_no === body.card_no);
      if (place < 0) throw new Refusal('银行卡未绑定');
      huifuCards.splice(place, 1);
    }),
  },
});

/** Accounts of the company at payment channels and banks. */
export const fundAccountAreas = [accounts, defaultGroup, channel];
