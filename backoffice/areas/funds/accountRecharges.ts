import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { area, Refusal, takes } from '../../area';
import { DAY, stamp } from '../../clock';
import { keptList } from '../../keptList';
import { outsideAddress } from '../../outsidePages';
import { payer } from '../../seed/payments';
import type { World } from '../../world';

const accounts = [
  { id: 'CZ501', name: '人民路店货款户', amount: 860.5, frozen_amount: 60 },
  { id: 'CZ502', name: '人民路店储值卡户', amount: 1200, frozen_amount: 0 },
].map((account) => ({ ...account, bank_account: '6228480031009902', bank_account_name: '鲜果汇果业有限公司' }));

const HOUR = DAY / 24;

/** Recharges through the bank: an open one, one that nobody has paid, and one that is done. */
export const accountRecharges = (world: World): FundReceiptOrder[] =>
  keptList(world, 'accountRecharges', () =>
    [2, 30, 50].map((hours, i) => ({
      id: `CZ10000${i + 1}`,
      state: i === 2 ? 'AUDITED' : 'CREATED',
      business_type: i === 1 ? '储值卡' : '商品',
      deadline: stamp(world.clock() + (24 - hours) * HOUR),
      total_amount: 1000 * (i + 1),
      create_at: stamp(world.clock() - hours * HOUR),
      create_by_name: '小周',
      dst_unit_name: payer.dst_unit_name,
      src_account_name: accounts[i === 1 ? 1 : 0]!.name,
      bank_account: accounts[0]!.bank_account,
      bank_account_name: accounts[0]!.bank_account_name,
      transaction_no: i === 2 ? 'ABC2026122200017' : undefined,
    })),
  );

const pageOf = (world: World, id: string) => ({ payment_url: outsideAddress(world, `/outside/cashier?order=${id}`) });

export const rechargeOrders = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'GET bankaccount.findcanrecharge': takes(['dst_unit_id'], () => accounts),
    'POST bank.abc.recharge': takes(
      ['total_amount', 'src_account_id', 'desc'],
      ({ body, account: { name } }, world) => {
        const account = accounts.find(({ id }) => id === body.src_account_id);
        if (!account || !(body.total_amount > 0)) throw new Refusal('充值金额不正确');
        const id = `CZ${200_000 + world.issue()}`;
        accountRecharges(world).unshift({
          id,
          state: 'CREATED',
          business_type: '商品',
          deadline: stamp(world.clock() + DAY),
          total_amount: body.total_amount,
          description: body.desc,
          create_at: world.time(),
          create_by_name: name,
          dst_unit_name: payer.dst_unit_name,
          src_account_name: account.name,
          bank_account: account.bank_account,
          bank_account_name: account.bank_account_name,
        });
        return { order_id: id, ...pageOf(world, id) };
      },
    ),
    'POST bank.abc.appeal': takes(['id'], ({ query }, world) => {
      const order = accountRecharges(world).find(({ id }) => id === query.id);
      if (!order) throw new Refusal('充值单不存在');
      return order.deadline! > world.time() ? pageOf(world, order.id) : {};
    }),
  },
});
