import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { area, Refusal, takes } from '../../area';
import { DAY, stamp } from '../../clock';
import { keptList } from '../../keptList';
import { outsideAddress } from '../../outsidePages';
import { isOwn, payerOf, payersOf } from '../../payers';
import { type Payer, payers } from '../../seed/payments';
import type { World } from '../../world';

const BANK = { bank_account: '6228480031009902', bank_account_name: '鲜果汇果业有限公司' };

/** The accounts that a payer can recharge at the bank, one for each business type. */
const accountsOf = ({ parties: { dst_unit_id, dst_unit_name } }: Payer, { payments }: World) =>
  (
    [
      ['商品', 'CZ', '货款户'],
      ['储值卡', 'CK', '储值卡户'],
    ] as const
  ).map(([business_type, series, name]) => ({
    id: `${series}${dst_unit_id}`,
    name: `${dst_unit_name}${name}`,
    ...payments.balancesOf({ dst_unit_id })[business_type],
    ...BANK,
    /** The fields of its recharges. */
    named: {
      is_recharge: true,
      business_type,
      dst_unit_id,
      dst_unit_name,
      src_account_name: `${dst_unit_name}${name}`,
      ...BANK,
    },
  }));

const HOUR = DAY / 24;

/** Recharges through the bank. The first shop has one that is open, one that has expired and one that is paid. */
export const accountRecharges = (world: World): FundReceiptOrder[] =>
  keptList(world, 'accountRecharges', () => {
    const [goods, cards] = accountsOf(payers[0], world);
    return [2, 30, 50].map((hours, i) => ({
      ...(i === 1 ? cards : goods)!.named,
      id: `CZ10000${i + 1}`,
      state: i === 2 ? 'AUDITED' : 'CREATED',
      deadline: stamp(world.clock() + (24 - hours) * HOUR),
      total_amount: 1000 * (i + 1),
      create_at: stamp(world.clock() - hours * HOUR),
      create_by_name: '小周',
      ...(i === 2 && { audit_at: stamp(world.clock() - (hours - 1) * HOUR), transaction_no: 'ABC2026122200017' }),
    }));
  });

/** Pays a recharge when the bank's page is opened. */
export function payRecharge(world: World, id: string | null): void {
  const order = accountRecharges(world).find((each) => each.id === id);
  if (order?.state !== 'CREATED' || order.deadline! <= world.time()) return;
  const paid = {
    state: 'AUDITED',
    pay_state: 'SUCCESS',
    audit_at: world.time(),
    transaction_no: `ABC${world.issue()}`,
  };
  Object.assign(order, paid);
  world.payments.recharge(order);
}

const pageOf = (world: World, id: string) => ({ payment_url: outsideAddress(world, `/outside/cashier?order=${id}`) });

export const rechargeOrders = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'GET bankaccount.findcanrecharge': takes(['dst_unit_id'], ({ query, account }, world) =>
      accountsOf(payerOf(account, world, query.dst_unit_id), world).map(({ named: _, ...found }) => found),
    ),
    'POST bank.abc.recharge': takes(['total_amount', 'src_account_id', 'desc'], ({ body, account }, world) => {
      const own = payersOf(account, world).flatMap((payer) => accountsOf(payer, world));
      const recharged = own.find(({ id }) => id === body.src_account_id);
      if (!recharged || !(body.total_amount > 0)) throw new Refusal('充值金额不正确');
      const id = `CZ${200_000 + world.issue()}`;
      accountRecharges(world).unshift({
        id,
        state: 'CREATED',
        deadline: stamp(world.clock() + DAY),
        total_amount: body.total_amount,
        description: body.desc,
        create_at: world.time(),
        create_by_name: account.name,
        ...recharged.named,
      });
      return { order_id: id, ...pageOf(world, id) };
    }),
    'POST bank.abc.appeal': takes(['id'], ({ query, account }, world) => {
      const order = accountRecharges(world).find(({ id }) => id === query.id);
      if (!order || !isOwn(account, world, order)) throw new Refusal('充值单不存在');
      return order.state === 'CREATED' && order.deadline! > world.time() ? pageOf(world, order.id) : {};
    }),
  },
});
