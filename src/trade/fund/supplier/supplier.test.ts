import { createDocument } from '#/documents/documentStore';
import { saveDocument } from '#/documents/saveDocument';
import { payableOpening, savedPayableKind } from '#/trade/fund/supplier/payable';
import { paymentKind, paymentOpening, withSettlementType } from '#/trade/fund/supplier/payment';
import { conversionOf, quickOrderOptions } from '#/trade/fund/supplier/quickOrderTypes';
import type { SupplierPaymentOrder } from '#/trade/fund/supplier/supplierFundService';
import { openBackOffice } from '#test/tradeOffice';

const FEES = '外部费用单（门店-供应商）';
test.each([
  [
    ['收货单', '退货单'],
    ['收货单&退货单&费用单', FEES],
  ],
  [
    ['退货单', '收货单'],
    ['收货单&退货单&费用单', FEES],
  ],
  [['退货单'], ['退货单', FEES]],
  [
    ['费用单', '收货单'],
    ['收货单', FEES],
  ],
  [[], [FEES]],
])('with %j enabled payables are made of %j', (enabled, offered) => {
  const options = quickOrderOptions(enabled.map((quick_order_type) => ({ quick_order_type })));
  expect(options.map(({ label }) => label)).toEqual(offered);
});

test.each([
  ['ORDER_TYPE_RECEIVE', ['audit_time']],
  ['ORDER_TYPE_RECEIVE_AND_RETURN', ['audit_time']],
  ['ORDER_TYPE_RECEIVE_AND_RETURN_AND_FEE', ['audit_time', 'other_inout_date']],
  ['ORDER_TYPE_SUPPLIER_OUT_FEE', ['other_inout_date']],
])('%s is converted by %j', (quick_order_type, days) => {
  const query = { quick_order_type, dst_partner_id: 5, begin_date: '2026-12-01', end_date: '2026-12-24', date: '' };
  const documents = [{ ref_bill_id: 'PI1', type_name: '收货单', amount: 5 }];
  const { ids, state, query_dtos } = conversionOf(documents, query);
  expect([ids, state, query_dtos[0]]).toEqual([
    ['PI1'],
    'CREATED',
    { query_key: 'user_center_partner_id', query_status: 'EQUAL', query_value: 5 },
  ]);
  expect(query_dtos.slice(1).map(({ query_key, query_value }) => [query_key, query_value])).toEqual(
    days.map((day) => [day, ['2026-12-01', '2026-12-24']]),
  );
});

test.each([
  [undefined, '在线支付'],
  ['', '在线支付'],
  ['现金', '现金'],
])('a payment by %p is settled by %s', (settlement_type, settled) => {
  const types = [{ name: '现金' }, { name: '在线支付', trelix: true }, { name: '网银', trelix: true }];
  const payment = { settlement_type } as SupplierPaymentOrder;
  expect(withSettlementType(payment, types).settlement_type).toBe(settled);
  expect(withSettlementType(payment, []).settlement_type).toBe(settlement_type || undefined);
});

describe.each([
  ['supplierPayable', 'auditpayableorder', payableOpening, savedPayableKind],
  ['supplierPayment', 'auditpaymentorder', paymentOpening, paymentKind],
] as const)('%s', (name, path, opening, kind) => {
  const talk = { say: jest.fn(), saveAgain: jest.fn(), dropChanges: jest.fn(), replace: jest.fn() };
  const open = async () => {
    const office = openBackOffice();
    const documents = office.world.documents(name);
    const { orderFid } = documents.save({ total_amount: 5, settlement_type: '现金', src_account_id: 'F1' });
    const { slice, read } = opening(orderFid);
    const document = createDocument<{ record: object }>(slice as never, orderFid, await read());
    // Skips the questions and the rights.
    const asked = { ...kind, checks: [] } as never;
    const press = (audit: boolean) => saveDocument(asked, document, { audit }, talk);
    return { office, documents, orderFid, press };
  };
  beforeEach(() => jest.clearAllMocks());

  test('an audit is a second call, and is made once where it got no reply', async () => {
    const { office, documents, orderFid, press } = await open();
    office.faults.push({ path, drop: 'reply', times: 1 });
    expect(await press(true)).toMatchObject({ number: orderFid, how: { audit: true } });
    expect(documents.read(orderFid).orderStateName).toBe('AUDITED');
    expect(office.requests.filter((request) => request.path.endsWith(path))).toHaveLength(1);
    expect(Object.values(talk).flatMap(({ mock }) => mock.calls)).toEqual([]);
  });
});
