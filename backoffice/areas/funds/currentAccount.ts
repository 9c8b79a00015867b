import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import { omit } from '#/services/http/pick';
import type { ContactSummary, DailyContactTotal } from '#/trade/fund/contact/contactService';
import { orderTypes, sideOf } from '#/trade/fund/contact/sides';
import { cents } from '../../amounts';
import { type Account, area, needs, numberedPage, Refusal, takes } from '../../area';
import { before } from '../../clock';
import type { Fields } from '../../documents';
import { keptList } from '../../keptList';
import { payerOf, payersOf } from '../../payers';
import { requestsOf, transfersFor } from '../../requested';
import { currentAccountOf, type LedgerEntry } from '../../seed/currentAccount';
import { type Payer, payers } from '../../seed/payments';
import type { World } from '../../world';
import { accountRecharges } from './accountRecharges';
import { FUND_QUERY, fundPage, fundRows } from './fundPage';

const { src_group_id, src_group_name } = payers[0].parties;
const GROUP = { id: src_group_id, name: src_group_name };
const OWN_GROUP = 301;
const total = (numbers: number[]): number => cents(numbers.reduce((sum, each) => sum + each, 0));

/** Orders and recharges that were paid before the stand-in was started. */
const paidBefore = (world: World, unit: unknown): FundReceiptOrder[] => {
  const { payments } = world;
  const isBooked = ({ id }: FundReceiptOrder) => payments.booked.some((entry) => entry.id === id);
  const recharges = accountRecharges(world).filter((order) => order.state === 'AUDITED' && !isBooked(order));
  return [...payments.paidBefore, ...recharges].filter(({ dst_unit_id }) => dst_unit_id === unit);
};

/** Returns the whole account of a payer, the newest entry first. */
export const ledgerOf = (world: World, payer: Payer): LedgerEntry[] => {
  const { dst_unit_id } = payer.parties;
  return [
    ...world.payments.booked.filter((entry) => entry.dst_unit_id === dst_unit_id),
    ...keptList(world, `currentAccount/${dst_unit_id}`, () => {
      if (payer.clientFid) world.documents('wholesale');
      return currentAccountOf(world, payer, paidBefore(world, dst_unit_id));
    }),
  ];
};
/** Returns a document, with the account that it belongs to. */
function documentOf(account: Account, world: World, id: unknown): { found: LedgerEntry; all: LedgerEntry[] } {
  for (const payer of payersOf(account, world)) {
    const all = ledgerOf(world, payer);
    const found = all.find((document) => document.id === id);
    if (found) return { found, all };
  }
  throw new Refusal('单据不存在');
}

const askedFor = ({ query_dtos }: Fields, key: string) =>
  query_dtos.find(({ query_key }: Fields) => query_key === key)?.query_value;
const payerIn = (account: Account, world: World, body: Fields): Payer =>
  payerOf(account, world, askedFor(body, 'dst_unit_id'));
const amountOf = ({ order_amount = 0 }: Fields): number => Math.abs(order_amount);

const balanceOf = ({ parties }: Payer, type: string, { payments }: World) =>
  payments.balancesOf(parties)[type] ?? { amount: 0, frozen_amount: 0 };

/** Adds up documents under the names that the app shows. */
const figures = (rows: Fields[]) =>
  Object.fromEntries(
    orderTypes.map((type) => [
      sideOf(type)!.amount,
      total(rows.filter(({ order_type }) => order_type === type).map(amountOf)),
    ]),
  ) as Omit<DailyContactTotal, 'date' | 'start_amount' | 'end_amount'>;

/** The balance after the newest of the rows, and before the oldest. */
const ends = (rows: Fields[], none: number) => ({
  end_amount: rows[0]?.balance ?? none,
  start_amount: rows.length ? cents(rows.at(-1)!.balance - rows.at(-1)!.order_amount) : none,
});

function reconciliation(body: Fields, payer: Payer, world: World): { content: Fields[]; responses: ContactSummary } {
  const { dst_unit_id } = payer.parties;
  const held = ledgerOf(world, payer).map((document) => ({ ...document, dst_unit_id, srcGroupId: GROUP.id }));
  const rows: Fields[] = fundRows(held, body);
  const type = askedFor(body, 'business_type');
  const { amount, frozen_amount } = balanceOf(payer, type, world);
  const days = [...new Set(rows.map(({ audit_at }) => audit_at.slice(0, 10)))];
  const sums = figures(rows);
  return {
    content: numberedPage(rows, body).map(({ settles: _, dst_unit_id: __, srcGroupId: ___, ...document }) => document),
    responses: {
      amount,
      frozen_amount,
      balance: unitBalance(payer, type, world).balance,
      ...ends(rows, amount),
      receivable_amount_sum: sums.receivable_amount,
      payable_amount_sum: sums.payable_amount,
      receipt_amount_sum: sums.receipt_amount,
      payment_amount_sum: sums.payment_amount,
      total_amount_response_list: days.map((date) => {
        const ofDay = rows.filter(({ audit_at }) => audit_at.startsWith(date));
        return { date, ...ends(ofDay, amount), ...figures(ofDay) };
      }),
    },
  };
}

/** Applications for refunds of a balance, which wait for their audit. */
export const fundRefunds = (world: World): Fields[] => keptList(world, 'fundRefunds');
const refundsOf = ({ parties }: Payer, world: World): Fields[] =>
  fundRefunds(world).filter(({ dst_unit_id }) => dst_unit_id === parties.dst_unit_id);

const scope = { src_group_id: GROUP.id, not_filter_src_group: true, dst_group_id: OWN_GROUP };
/** Returns a record without the fields that only queries name. */
const unscoped = (record: Fields): Fields => omit(record, ['dst_unit_id', ...Object.keys(scope)]);

/** Lists the orders that users know by this name. */
const orders = (type: (typeof orderTypes)[number]) =>
  takes(FUND_QUERY, ({ body, account }, world) => {
    const payer = payerIn(account, world, body);
    const { dst_unit_id, dst_unit_name, src_account_name, dst_account_name } = payer.parties;
    const settled = ledgerOf(world, payer)
      .filter(({ order_type }) => order_type === type)
      .map(({ id, business_type, ref_bill_nos, audit_at, ...document }) => ({
        ...scope,
        dst_unit_id,
        id,
        state: 'AUDITED',
        business_type,
        fids: ref_bill_nos,
        total_amount: amountOf(document),
        audit_at,
        settlement_account: { name: src_account_name },
        src_account: { name: dst_account_name },
        settlement_unit: { name: dst_unit_name },
      }));
    const refunds = type === '收款单' ? refundsOf(payer, world) : [];
    const rows: Fields[] = fundRows([...refunds, ...settled], body);
    return {
      content: numberedPage(rows, body).map(unscoped),
      total_elements: rows.length,
      summary: { total_amount: total(rows.map(({ total_amount }) => total_amount)) },
    };
  });

/** Returns the balance of a unit for a business type, less the requested refunds. */
function unitBalance(payer: Payer, type: string, world: World): Fields {
  const { amount, frozen_amount } = balanceOf(payer, type, world);
  const asked = total(
    refundsOf(payer, world)
      .filter(({ business_type }) => business_type === type)
      .map(({ total_amount }) => total_amount),
  );
  return {
    dst_unit_id: payer.parties.dst_unit_id,
    dst_unit_name: payer.parties.dst_unit_name,
    balance: cents(amount - frozen_amount - asked),
    frozen_balance: frozen_amount,
    relation_balance: -asked,
  };
}

const freezes = (payer: Payer, world: World): Fields[] =>
  ledgerOf(world, payer)
    .filter(({ confirmed_id }) => confirmed_id)
    .map(({ confirmed_id, pay_type, frozen_amount, audit_at, ref_bill_nos, frozen_release_at, ...document }) => ({
      id: confirmed_id,
      state: pay_type === 'CONFIRMED' ? 'CONFIRMED' : 'CANCELED',
      business_type: document.business_type,
      amount: frozen_amount,
      dst_unit: { name: payer.parties.dst_unit_name },
      dst_group: { name: payer.parties.dst_group_name },
      dst_unit_id: payer.parties.dst_unit_id,
      ...scope,
      audit_at,
      date: audit_at.slice(0, 10),
      deadline: before(Date.parse(audit_at), -1, '23:59:59'),
      release_at: frozen_release_at,
      quick_order_type: document.quick_order_type,
      ref_bill_no: ref_bill_nos?.[0],
    }));

const cardOrder = takes(['id'], ({ query, account }, world) => ({
  quick_order_info: documentOf(account, world, query.id).found.quick_order_info,
}));

const account = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'POST other.reconciliationdetail': needs(
      ['往来对账', '付款单管理'],
      takes(FUND_QUERY, ({ body, account }, world) => reconciliation(body, payerIn(account, world, body), world)),
      'fundRights',
    ),
    // Returns the documents that a payment has settled, or the payments that have settled a document.
    'GET other.reconciliationverificationdetail': takes(['id'], ({ query, account }, world) => {
      const { found, all } = documentOf(account, world, query.id);
      const { id, settles, ...asked } = found;
      return all
        .filter((other) => (settles ? settles.includes(other.id) : other.settles?.includes(id)))
        .map(({ order_type, quick_order_type, ref_bill_nos, ...other }) => ({
          id: other.id,
          // Head office uses the names of its own side.
          business_type: sideOf(order_type)!.mirrored,
          total_amount: amountOf(other),
          // A payment settles several documents, each as a whole.
          amount: Math.min(amountOf(other), amountOf(asked)),
          quick_order_type,
          ref_bill_nos,
        }));
    }),
    'GET receivableorder.read': cardOrder,
    'GET payableorder.read': cardOrder,
    'GET settlementunit.srcgroup': () => [GROUP, { id: 302, name: '鲜果汇加盟资金组织' }],
    'GET settlementgroup.read': takes(['id'], ({ query, account }, world) => {
      const { dst_group_name, dst_unit_id, dst_unit_name } = payerOf(account, world).parties;
      const settlement_units = [{ id: dst_unit_id, name: dst_unit_name }];
      return { id: Number(query.id), name: dst_group_name, settlement_units };
    }),
    'POST receivableorderbalances.find': takes(
      ['business_types', 'dst_unit_ids', 'src_group_id'],
      ({ body, account }, world) => {
        const asked = payersOf(account, world).filter(({ parties }) => body.dst_unit_ids.includes(parties.dst_unit_id));
        return body.business_types.map((business_type: string) => ({
          business_type,
          responses: asked.map((payer) => unitBalance(payer, business_type, world)),
        }));
      },
    ),
    // Each call makes another payment order.
    'POST other.savepaymentordermarkfund': takes(
      ['business_type', 'src_group_id', { details: ['dst_unit_id', 'amount'] }],
      ({ body, account }, world) => {
        const { business_type, details } = body;
        const total_amount = total(details.map(({ amount }: Fields) => amount));
        const payer = payerOf(account, world, details[0].dst_unit_id);
        if (total_amount > unitBalance(payer, business_type, world).balance) throw new Refusal('可退款余额不足');
        const id = `TK${String(world.issue()).padStart(6, '0')}`;
        const { dst_unit_id } = payer.parties;
        fundRefunds(world).unshift({ ...scope, dst_unit_id, id, state: 'CREATED', business_type, total_amount });
        return id;
      },
    ),
    'GET account.readaccurate': takes(['group_id', 'business_type'], ({ query }) => ({
      group_id: Number(query.group_id),
      name: `${payers[0].parties.src_account_name}(${query.business_type})`,
    })),
    'POST receiptorder.recharge': takes(
      ['business_type', 'recharge_pay_type', 'src_group_id', 'total_amount'],
      ({ body: { business_type, recharge_pay_type, total_amount }, account }, world) => {
        const { id, recharge_fee } = world.payments.raise({
          ...payerOf(account, world).parties,
          business_type,
          recharge_pay_type,
          total_amount,
          is_recharge: true,
          recharge_fee: recharge_pay_type === 'ONLINE_PAY' ? cents(total_amount * 0.006) : 0,
        });
        // Only a new order has its group as a record.
        return { id, total_amount, recharge_fee, src_group: { name: GROUP.name } };
      },
    ),
    'POST export.franchisebill': takes(
      [{ query_dtos: ['query_key', 'query_status', 'query_value'] }],
      (_, { url }) => `${url}/out/statement.xlsx`,
    ),
    'POST payableorder.findall': orders('应收单'),
    'POST receivableorder.find': orders('应付单'),
    'POST paymentorder.findall': orders('收款单'),
    'POST receiptorder.find': orders('付款单'),
    'POST receiveapply.find': takes(FUND_QUERY, ({ body, account }, world) => ({
      content: fundPage(freezes(payerIn(account, world, body), world), body).content.map(unscoped),
    })),
    'GET receiveapplydetail.find': takes(['orderId', 'page', 'size'], ({ query, account }, world) => {
      const freeze = freezes(payerOf(account, world), world).find(({ id }) => id === query.orderId);
      const kind = freeze?.quick_order_type === '批发订单' ? 'wholesale' : 'request';
      const { details } = world.documents(kind).read(freeze?.ref_bill_no);
      const lines = details.map(({ itemNum, itemName, itemUseQty, itemUseUnit, itemUsePrice, itemMoney }: Fields) => ({
        item_num: itemNum,
        item_name: itemName,
        quantity: itemUseQty,
        item_unit: itemUseUnit,
        item_price: itemUsePrice,
        amount: itemMoney,
      }));
      return { content: numberedPage(lines, query) };
    }),
    'GET receiveapply.findreleaserecords': takes(['id'], ({ query, account }, world) =>
      freezes(payerOf(account, world), world)
        .filter(({ id, state }) => id === query.id && state === 'CANCELED')
        .map(({ release_at, amount }, i) => ({
          id: i + 1,
          release_at,
          release_amount: amount,
          release_reason: '超时解冻',
          release_reason_text: '付款单在有效期内没有付款，冻结的金额已退回记账户。',
        })),
    ),
  },
});

const linked = ({ orderFid, orderTotalMoney }: Fields) => ({ fid: orderFid, money: orderTotalMoney });

/** The documents related to a transfer. */
const related = area({
  prefix: '/vireon-center/v2/chain/',
  payload: 'content',
  calls: {
    'GET outOrder/findRefOrderInfo/:id': ({ params }, world) => {
      const own = world.documents('transferOut').read(params.id!);
      const requested = requestsOf(world, own.orderFid);
      // A transfer may have brought the goods of several requisitions.
      const sent = new Map(
        requested.flatMap(({ orderFid }) => transfersFor(world, orderFid)).map((order) => [order.orderFid, order]),
      );
      const money = (orders: Fields[]) => total(orders.map(({ orderTotalMoney }) => orderTotalMoney));
      return {
        request_order_infos: requested.map(linked),
        other_out_order_infos: [...sent.values()].filter(({ orderFid }) => orderFid !== own.orderFid).map(linked),
        difference_money: total([money(requested), -money([...sent.values()])]),
      };
    },
    'GET inOrder/findRefOrderInfo/:id': ({ params }, world) => {
      const received = world.documents('transferIn').read(params.id!);
      const sent = received.outOrderFid && world.documents('transferOut').read(received.outOrderFid);
      return {
        out_order_info: sent && {
          ...linked(sent),
          other_money: total([sent.orderTotalMoney, -received.orderTotalMoney]),
        },
        in_order_infos: [linked(received)],
      };
    },
  },
});

/** The current accounts of branches and clients with head office. */
export const currentAccount = [account, related];
