import { pick } from '#/services/http/pick';
import { cents } from '../../amounts';
import { area, numberedPage, Refusal, takes } from '../../area';
import { before } from '../../clock';
import type { Fields } from '../../documents';
import { addKind } from '../../kinds';
import { moveMoney } from '../../movements';
import type { World } from '../../world';
import { FUND_QUERY } from './fundPage';

const states: Record<string, [number, string]> = {
  making: [1, 'CREATED'],
  audited: [2, 'AUDITED'],
  verified: [3, 'VERIFIED'],
  void: [7, 'CANCELED'],
};
const UNITS = 80_000;
const PARTNERS = 60_000;

/** The kind of a payable for several kinds of documents. */
const SEVERAL = '收货单&退货单&费用单';

/** Returns the payment of a payable. */
const paymentOf = ({ orderFid, dst_unit_id, business_type, total_amount }: Fields): Fields => ({
  src_account_id: 'F00000000001',
  src_account: { name: '总部平安账户' },
  dst_account: { name: '对公账户' },
  payable_order_id: orderFid,
  dst_unit_id,
  business_type,
  total_amount,
});

/** True for one document in `many`, by its number. */
const isOneIn = (many: number, { orderFid }: Fields): boolean => orderFid.slice(-4) % many === 1;

addKind('supplierPayable', {
  series: 'YD',
  states,
  branches: [],
  trade: 'Purchase',
  follows: 'receive',
  header: (_, { date, source, world }) => {
    // Every other receipt isn't part of a payable yet.
    if (!source || isOneIn(2, source)) return;
    const { supplierNum, orderFid: ref_bill_id, orderTotalMoney: amount } = source;
    const receipt = { type_name: '收货单', ref_bill_id, amount };
    return { ...owedFor(world, [receipt], supplierNum), date: date(), deadline: date(30), quick_order_type: SEVERAL };
  },
  // Its payments verify a payable.
  after: (world) => void world.documents('supplierPayment'),
});
addKind('supplierPayment', {
  series: 'FD',
  states,
  branches: [],
  trade: 'Purchase',
  follows: 'supplierPayable',
  // Every fourth payable waits for its payment.
  header: (_, { date, source }) =>
    source && !isOneIn(4, source)
      ? { ...paymentOf(source), date: date(), settlement_type: '银行转账', details: [] }
      : undefined,
  after({ documents }) {
    for (const { payable_order_id, orderStateName } of documents('supplierPayment').all())
      if (orderStateName === 'AUDITED') documents('supplierPayable').move(payable_order_id, 'audited', 'verified');
  },
});

/** What suppliers ask for besides their goods. */
addKind('supplierFee', {
  series: 'WF',
  branches: [],
  trade: 'Purchase',
  header: ({ between, pick }) => ({
    supplierNum: between(101, 108),
    details: [{ itemName: pick(['运输费', '装卸费']), itemPrice: between(5, 20) * 10, itemQty: 1, itemUnit: '次' }],
  }),
});

const FIELDS = [
  ...['business_type', 'date', 'total_amount'],
  ...['deadline', 'quick_order_type', 'quick_order_info', 'payable_order_details'],
  ...['src_account_id', 'src_account', 'dst_account', 'settlement_type', 'payable_order_id'],
];
/** Returns an order under the names of the fund server. */
const shown = (order: Fields): Fields => ({
  ...pick(order, FIELDS),
  id: order.orderFid,
  state: order.orderStateName,
  create_by_name: order.orderCreator,
  create_at: order.orderCreateTime,
  audit_by_name: order.orderAuditor,
  audit_at: order.orderAuditTime,
});

const ALL = 10_000;
const ordersOf = ({ documents }: World, kind: string, asked: Fields = {}): Fields[] =>
  documents(kind)
    .find({ ...asked, limit: ALL })
    .map(shown);

const findOrders = (kind: string) =>
  takes(['page', 'size', 'company_id', 'src_unit_id', 'dst_unit_id'], ({ body }, world) =>
    numberedPage(ordersOf(world, kind, { dst_unit_id: body.dst_unit_id }), body),
  );

/** The documents that payables are made from. Returns reduce the debt. */
const FEES = '外部费用单（门店-供应商）';
const SOURCES = { 收货单: ['receive', 1], 退货单: ['return', -1], [FEES]: ['supplierFee', 1] } as const;

/** The goods of a business document as lines of its payable. */
const goodsIn = (world: World, { ref_bill_id, type_name }: Fields): Fields[] => {
  const [kind, sign] = SOURCES[type_name as keyof typeof SOURCES];
  return world
    .documents(kind)
    .read(ref_bill_id)
    .details.map(({ itemName, itemPrice, itemQty, itemUnit }: Fields) => ({
      item_name: itemName,
      amount: cents(sign * itemPrice * itemQty),
      item_price: itemPrice,
      quantity: itemQty,
      item_unit: itemUnit,
    }));
};

/** Returns the business documents with a supplier that aren't part of a payable: fees, or those about goods. */
function openSources(world: World, { dst_partner_id, begin_date, end_date, quick_order_type: type }: Fields): Fields[] {
  const isAsked = (name: string) => !type || (name === FEES) === (type === 'ORDER_TYPE_SUPPLIER_OUT_FEE');
  const taken = new Set(
    ordersOf(world, 'supplierPayable')
      .filter(({ state }) => state !== 'CANCELED')
      .flatMap(({ quick_order_info }) => quick_order_info?.common_business_infos ?? [])
      .map(({ id }) => id),
  );
  const asked = { supplierNum: dst_partner_id - PARTNERS, orderState: 2, dateType: '审核时间', limit: ALL };
  const kinds = Object.entries(SOURCES).filter(([name]) => isAsked(name));
  return kinds.flatMap(([type_name, [kind, sign]]) =>
    world
      .documents(kind)
      .find({ ...asked, dateFrom: begin_date, dateTo: end_date })
      .filter(({ orderFid }) => !taken.has(orderFid))
      .map(({ orderFid, orderTotalMoney }) => ({ ref_bill_id: orderFid, type_name, amount: sign * orderTotalMoney })),
  );
}

const askedFor = ({ query_dtos }: Fields, key: string) =>
  query_dtos.find(({ query_key }: Fields) => query_key === key)?.query_value;

/** Returns what is owed to a supplier for business documents. */
const owedFor = (world: World, sources: Fields[], supplierNum: number): Fields => ({
  dst_unit_id: UNITS + supplierNum,
  business_type: '商品',
  quick_order_info: {
    common_business_infos: sources.map(({ type_name, ref_bill_id, amount }) => ({
      order_type: type_name,
      id: ref_bill_id,
      money: amount,
    })),
  },
  payable_order_details: sources.flatMap((source) => goodsIn(world, source)),
  total_amount: cents(sources.reduce((sum, { amount }) => sum + amount, 0)),
  details: [],
});

/** Returns the payable for the chosen documents. */
function payableOf(body: Fields, world: World): Fields {
  const partner = askedFor(body, 'user_center_partner_id');
  const [begin_date, end_date] = askedFor(body, 'audit_time') ?? askedFor(body, 'other_inout_date');
  const open = openSources(world, { dst_partner_id: partner, begin_date, end_date });
  const sources = body.ids.map((id: string) => {
    const source = open.find(({ ref_bill_id }) => ref_bill_id === id);
    if (!source) throw new Refusal(`业务单据${id}已生成应付单`);
    return source;
  });
  return {
    ...owedFor(world, sources, Number(partner) - PARTNERS),
    date: before(world.clock(), 0, '').trim(),
    deadline: before(world.clock(), -30, '').trim(),
    quick_order_type: body.order_type,
  };
}
const CONVERSION = [
  'ids',
  'order_type',
  'state',
  { query_dtos: ['query_key', 'query_status', 'query_value'] },
] as const;

const onOne = (kind: string, step: (id: string, world: World, person: string) => unknown) =>
  takes(['id'], ({ query, account }, world) => {
    // Throws when there is no order of this kind.
    world.documents(kind).read(String(query.id));
    return step(String(query.id), world, account.name);
  });
const read = (kind: string) => onOne(kind, (id, { documents }) => shown(documents(kind).read(id)));
const update = (kind: string, fields: string[]) =>
  takes(
    ['id', ...fields],
    ({ body: { id, ...changes } }, { documents }) => void documents(kind).save(changes, { id: String(id) }),
  );

/** Returns the advance payments to the supplier. */
const prepaid = ({ documents }: World, dst_unit_id: number) =>
  documents('supplierPrepay')
    .find({ supplierNum: dst_unit_id - UNITS, orderState: 2, limit: ALL })
    .map(({ orderFid, orderAuditTime, preSettlementPaid }) => ({
      id: orderFid,
      audit_at: orderAuditTime,
      order_type: '预付款单',
      total_amount: -preSettlementPaid,
    }));

/** The entries that were audited in the period, newest first, each with the balance after it. */
function currentAccount(body: Fields, world: World): Fields {
  const [from, to] = askedFor(body, 'audit_at');
  const dst_unit_id = askedFor(body, 'dst_unit_id');
  let balance = 0;
  const entries = (['supplierPayable', 'supplierPayment'] as const)
    .flatMap((kind) =>
      ordersOf(world, kind, { dst_unit_id })
        .filter(({ state }) => state === 'AUDITED' || state === 'VERIFIED')
        .map(({ id, audit_at, total_amount }) =>
          kind === 'supplierPayable'
            ? { id, audit_at, order_type: '应付单', total_amount }
            : { id, audit_at, order_type: '付款单', total_amount: -total_amount },
        ),
    )
    .concat(prepaid(world, dst_unit_id))
    .sort((one, other) => one.audit_at.localeCompare(other.audit_at))
    .map((entry) => {
      balance = cents(balance + entry.total_amount);
      return { ...entry, balance };
    })
    .filter(({ audit_at }) => audit_at.slice(0, 10) >= from && audit_at.slice(0, 10) <= to)
    .reverse();
  const total = (rows: typeof entries, isOwed: boolean) =>
    Math.abs(rows.reduce((sum, row) => sum + ((row.order_type === '应付单') === isOwed ? row.total_amount : 0), 0));
  const days = [...new Set(entries.map(({ audit_at }) => audit_at.slice(0, 10)))];
  return {
    content: numberedPage(entries, body),
    responses: {
      payable_amount_sum: total(entries, true),
      payment_amount_sum: total(entries, false),
      date_sum_response_list: days.map((date) => {
        const ofDay = entries.filter(({ audit_at }) => audit_at.startsWith(date));
        return { date, payable_amount: total(ofDay, true), payment_amount: total(ofDay, false) };
      }),
    },
  };
}

/** The debts of a branch to its suppliers, and its payments. */
export const supplierLedger = area({
  prefix: '/fund-server/quorix.fund.',
  payload: 'result',
  calls: {
    'POST app.findsupplier': takes(['branch_id'], (_, { suppliers }) =>
      suppliers.map(({ supplierNum, supplierCode, supplierName, supplierLinkman, supplierLinktel }) => ({
        supplier_code: supplierCode,
        supplier_name: supplierName,
        supplier_linkman: supplierLinkman,
        supplier_linktel: supplierLinktel,
        settlement_unit_id: UNITS + supplierNum,
        user_center_partner_id: PARTNERS + supplierNum,
      })),
    ),
    'POST app.findsettlementunit': takes(['branch_id'], ({ query }) => ({ id: 70_000 + Number(query.branch_id) })),
    'POST commonapi.findpayableorder': findOrders('supplierPayable'),
    'POST commonapi.findpaymentorder': findOrders('supplierPayment'),
    'POST app.currentaccounts': takes(FUND_QUERY, ({ body }, world) => currentAccount(body, world)),
    'POST app.readpayableorder': read('supplierPayable'),
    'POST app.updatepayableorder': update('supplierPayable', ['date', 'deadline']),
    'POST app.auditpayableorder': onOne(
      'supplierPayable',
      (id, { documents }, person) => void documents('supplierPayable').audit(id, person),
    ),
    'POST app.findvalidtypes': takes(['quick_order_types', 'enable=true'], ({ body }) =>
      body.quick_order_types.map((quick_order_type: string) => ({ quick_order_type })),
    ),
    'POST app.findotherorder': takes(
      ['begin_date', 'end_date', 'date', 'quick_order_type', 'dst_partner_id'],
      ({ body }, world) => openSources(world, body),
    ),
    'POST app.othertopayableorder': takes(CONVERSION, ({ body }, world) => ({
      ...pick(payableOf(body, world), FIELDS),
      state: body.state,
    })),
    'POST app.savepayableorder': takes(CONVERSION, ({ body, account }, world) =>
      shown(
        world.documents('supplierPayable').save(payableOf(body, world), {
          creator: account.name,
          auditor: body.state === 'AUDITED' ? account.name : undefined,
        }),
      ),
    ),
    // Each call makes another payment.
    'POST app.savepaymentorderbypayable': onOne('supplierPayable', (payable_order_id, { documents, time }, creator) => {
      const payable = documents('supplierPayable').read(payable_order_id);
      if (payable.orderStateName !== 'AUDITED') throw new Refusal('只有已审核的应付单可以生成付款单');
      const fields = { ...paymentOf(payable), date: time().slice(0, 10) };
      return documents('supplierPayment').save(fields, { creator }).orderFid;
    }),
    'POST app.readpaymentorder': onOne('supplierPayment', (id, { documents, suppliers }) => {
      const payment = documents('supplierPayment').read(id);
      const supplier = suppliers.find(({ supplierNum }) => supplierNum + UNITS === Number(payment.dst_unit_id));
      return { ...shown(payment), settlement_unit: { name: supplier?.supplierName } };
    }),
    'GET app.findsettlementtype': () => [{ name: '银行转账' }, { name: '在线支付', trelix: true }, { name: '现金' }],
    'POST app.updatepaymentorder': update('supplierPayment', [
      'date',
      'settlement_type',
      'src_account_id',
      'total_amount',
    ]),
    'POST app.auditpaymentorder': onOne('supplierPayment', (id, world, person) => {
      const { documents, fundAccounts } = world;
      const payment = documents('supplierPayment').audit(id, person);
      const from = fundAccounts.find((account) => account.id === payment.src_account_id);
      if (from) moveMoney(world, from, -payment.total_amount, '转账');
      if (payment.payable_order_id) documents('supplierPayable').move(payment.payable_order_id, 'audited', 'verified');
    }),
  },
});
