import type { FundReceiptOrder } from '#/services/fund/fundPaymentService';
import type { FundDocument } from '#/trade/fund/contact/contactService';
import { cents } from '../amounts';
import { before } from '../clock';
import type { Fields } from '../documents';
import type { World } from '../world';
import { type Payer, payers } from './payments';

const DAYS = 30;

export interface LedgerEntry extends FundDocument {
  /** The documents that a payment has written off. */
  settles?: string[];
}
/** An entry before its balance is calculated. */
type Entry = Omit<LedgerEntry, 'balance'> & { order_amount: number };

const lineOf = ({ itemName, itemUseQty, itemUseUnit, itemUsePrice, itemMoney }: Fields, index: number) => ({
  detail_num: index + 1,
  item_name: itemName,
  quantity: itemUseQty,
  item_unit: itemUseUnit,
  item_price: itemUsePrice,
  amount: itemMoney,
  initial_amount: itemMoney,
  discount_rate: 1,
  discount_amount: 0,
});

/** What a document changes in the account of its payer: below 0 for goods, above 0 for what comes back. */
export const entryOf = (quick_order_type: string, document: Fields, order_amount: number): Entry => ({
  id: (order_amount < 0 ? 'YS' : 'YF') + document.orderFid.slice(2),
  audit_at: document.orderAuditTime,
  business_type: '商品',
  order_type: order_amount < 0 ? '应付单' : '应收单',
  quick_order_type,
  show_business_type: document.clientFid ? 'ITEM_CLIENT' : 'ITEM_BRANCH',
  order_amount,
  ref_bill_nos: [document.orderFid],
  order_details: document.details?.map(lineOf),
});

/** What a client paid at once for a sale. */
const paidAtOnce = ({ payMoney }: Fields, { id, ...owed }: Entry): Entry[] =>
  payMoney
    ? [
        {
          ...owed,
          id: id.replace('YS', 'SK'),
          order_type: '付款单',
          order_amount: payMoney,
          order_details: undefined,
          settles: [id],
        },
      ]
    : [];

/** Documents that change the debt, with the code of audited ones, their sign, and the field with the payer. */
const OF_SHOPS = [
  ['transferOut', '调出单', 2, -1, 'branchNum'],
  // What a shop has sent to others isn't its debt any more.
  ['transferIn', '调入单', 2, 1, 'outBranchNums'],
  ['storeAdvance', '加盟店预收', 2, 1, 'branchNum'],
] as const;
const OF_CLIENTS = [
  ['sale', '批发销售单', 3, -1, 'clientFid'],
  ['saleReturn', '批发退货单', 3, 1, 'clientFid'],
  ['afterSales', '售后申请单', 7, 1, 'clientFid'],
  ['clientAdvance', '客户预收', 2, 1, 'clientFid'],
] as const;

/** Goods that were sent or sold add to the debt, and those that were passed on or returned reduce it. */
function goods(world: World, { branchNum, clientFid }: Payer): Entry[] {
  return (clientFid ? OF_CLIENTS : OF_SHOPS).flatMap(([kind, name, orderState, sign, payer]) => {
    const documents = world.documents(kind);
    return (
      documents
        .find({ [payer]: clientFid ?? branchNum, orderState, limit: 1000 })
        // What is sent since the start is entered at once.
        .filter(({ orderAuditTime, hasLeft }) =>
          kind === 'transferOut' ? !hasLeft : orderAuditTime < world.payments.begun,
        )
        // Clients have paid for what they ordered, and claims are entered when users approve them.
        .filter(({ wholesaleBookFid, orderApproveTime }) => !wholesaleBookFid && !orderApproveTime)
        .flatMap(({ orderFid }) => {
          const document = documents.read(orderFid);
          const entry = entryOf(name, document, sign * (document.preSettlementPaid ?? document.orderTotalMoney));
          return [...paidAtOnce(document, entry), entry];
        })
    );
  });
}

/** Returns the entries of a paid order: the payment, and the debt. A recharge has no debt. */
export function settled(order: FundReceiptOrder, paid: number, audit_at: string): Entry[] {
  const { id, business_type = '', quick_order_type, ref_bill_no, total_amount = 0, is_recharge } = order;
  const common = { audit_at, business_type, quick_order_type, ref_bill_nos: ref_bill_no ? [ref_bill_no] : [] };
  const payment: Entry = { ...common, id, order_type: '付款单', order_amount: paid };
  if (is_recharge) return [payment];
  const owed: Entry = { ...common, id: id.replace('FK', 'YS'), order_type: '应付单', order_amount: -total_amount };
  // The balance may pay the whole order.
  return paid ? [{ ...payment, settles: [owed.id] }, owed] : [owed];
}

/** Adds a payment of the whole debt every seventh day. */
function withPayments(entries: Entry[], world: World): Entry[] {
  const paydays = [24, 17, 10, 3].map((days) => before(world.clock(), days, '21:00:00'));
  let paid = '';
  const payments = paydays.map((audit_at, i): Entry => {
    const due = entries.filter((entry) => entry.audit_at > paid && entry.audit_at <= audit_at);
    paid = audit_at;
    return {
      id: `SK${audit_at.slice(2, 10).replaceAll('-', '')}000${i}`,
      audit_at,
      business_type: '商品',
      order_type: '付款单',
      order_amount: cents(-due.reduce((sum, { order_amount }) => sum + order_amount, 0)),
      settles: due.filter(({ order_type }) => order_type !== '付款单').map(({ id }) => id),
    };
  });
  return [...entries, ...payments.filter(({ order_amount }) => order_amount > 0)];
}

/** Requisitions, or orders of a client, with money that is frozen, or was. */
const frozen = (world: World, { branchNum, clientFid }: Payer): Entry[] => {
  const [today, earlier] = [before(world.clock(), 0, '00:10:00'), before(world.clock(), 5, '09:30:00')];
  const [first, second] = [today, earlier].map((dateTo) =>
    clientFid
      ? world.documents('wholesale').find({ clientFid, dateTo, limit: 1 })[0]
      : world.documents('request').find({ branchNum, dateTo, limit: 1 })[0],
  );
  const quick_order_type = clientFid ? '批发订单' : '要货单';
  const common = { business_type: '商品', order_type: '付款单', quick_order_type, order_amount: 0 } as const;
  return [
    {
      ...common,
      id: 'DJ0001',
      // An order of today may have been made later.
      audit_at: [today, first?.orderCreateTime ?? ''].sort().at(-1)!,
      pay_type: 'CONFIRMED',
      frozen_amount: 60,
      confirmed_id: 'DJ0001',
      ref_bill_nos: [first?.orderFid],
    },
    {
      ...common,
      id: 'DJ0002',
      audit_at: earlier,
      pay_type: 'INVALID',
      frozen_reason: ['EXPIRED'],
      frozen_amount: 120,
      frozen_release_at: before(world.clock(), 4, '09:30:00'),
      confirmed_id: 'DJ0002',
      ref_bill_nos: [second?.orderFid],
    },
  ];
};

/** Deposits of customers to their cards at the branch, and payments with them. */
const cards = (world: World, { parties }: Payer): Entry[] =>
  Array.from({ length: DAYS }, (_, i): Entry => {
    const bizday = before(world.clock(), i + 1, '').trim();
    const flow = { bizday, branch_name: parties.dst_unit_name, card_type_name: '会员储值卡' };
    const isDeposit = i % 7 === 0;
    const [one, other] = [100 + i * 10, 50 + i * 5];
    const total = one + other;
    const flows = [one, other].map((amount) =>
      isDeposit
        ? { ...flow, order_type: '卡存款单', deposit_cash: amount, deposit_money: amount + 10 }
        : { ...flow, order_type: '卡消费单', consume_money: amount },
    );
    return {
      id: `CZ${bizday.slice(2).replaceAll('-', '')}0001`,
      audit_at: `${bizday} 23:50:00`,
      business_type: '储值卡',
      order_type: isDeposit ? '应付单' : '应收单',
      quick_order_type: isDeposit ? '卡存款单' : '卡消费单',
      order_amount: isDeposit ? -total : total,
      quick_order_info: isDeposit ? { card_deposit_infos: flows } : { card_consume_infos: flows },
      order_details: [{ detail_num: 1, item_name: '储值卡结算', amount: total, initial_amount: total }],
    };
  });

const fees = (world: World): Entry[] =>
  (
    [
      [3, '外部费用单', '物业管理费', 320],
      [12, '应付费用单', '网络维护费', 80],
      [20, '应收费用单', '陈列补贴', -80],
    ] as const
  ).map(([days, quick_order_type, item_name, amount], i) => ({
    id: `FY000${i + 1}`,
    audit_at: before(world.clock(), days, '11:00:00'),
    business_type: '费用',
    order_type: amount > 0 ? '应付单' : '应收单',
    quick_order_type,
    show_business_type: 'FEE',
    order_amount: -amount,
    order_details: [{ detail_num: 1, item_name, amount: Math.abs(amount) }],
  }));

/** Sorts the entries, newest first, and adds the balance after each. `now` is the balance after the newest. */
function withBalances(entries: Entry[], now: number): LedgerEntry[] {
  const paidFor = ({ id }: Entry, whole: number) =>
    entries
      .filter(({ settles }) => settles?.includes(id))
      // A payment for several documents settles each as a whole.
      .reduce((sum, { settles, order_amount }) => sum + (settles!.length > 1 ? whole : order_amount), 0);
  let balance = now;
  return entries
    .sort((one, other) => other.audit_at.localeCompare(one.audit_at))
    .map((entry) => {
      const after = balance;
      balance = cents(balance - entry.order_amount);
      const whole = Math.abs(entry.order_amount);
      const settled = entry.settles ? whole : Math.min(whole, cents(paidFor(entry, whole)));
      return { ...entry, balance: after, collected_amount: settled, amount: cents(whole - settled) };
    });
}

/**
 * Returns a month of the account between a shop or client and head office, by business type, with the payment orders
 * paid in it.
 */
export function currentAccountOf(world: World, payer = payers[0], paid: FundReceiptOrder[] = []): LedgerEntry[] {
  const entries = [
    ...withPayments(goods(world, payer), world),
    ...paid.flatMap((order) => settled(order, order.total_amount ?? 0, order.audit_at ?? '')),
    ...(payer.balances.商品?.frozen_amount ? frozen(world, payer) : []),
    ...(payer.branchNum ? [...cards(world, payer), ...fees(world)] : []),
  ];
  return Object.entries(payer.balances).flatMap(([type, { amount }]) =>
    withBalances(
      entries.filter(({ business_type }) => business_type === type),
      amount,
    ),
  );
}
