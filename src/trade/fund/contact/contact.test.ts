import { contactOrders } from '#/trade/fund/contact/contactOrderService';
import { type FundDocument, fetchOssList } from '#/trade/fund/contact/contactService';
import { flowsByDay, partsOf, readCardFlows, sourcesOf } from '#/trade/fund/contact/documentParts';
import { documentTitle, freezeTags, movedOn, writeOffName, writeOffWords } from '#/trade/fund/contact/fundDocument';
import { findOwnAccount, heldBy } from '#/trade/fund/contact/holder';
import { rechargeFee } from '#/trade/fund/contact/recharge';
import { relatedSections } from '#/trade/fund/contact/relatedDocuments';
import { behindAmount, behindTitle, sideOf } from '#/trade/fund/contact/sides';
import { toggleType, unitsInWords } from '#/trade/fund/contact/statement';
import { businessTypeOptions } from '#/trade/payment/useBusinessTypes';
import { answerWith, bindPlainSession, speakChinese } from '#test/wire';

beforeAll(speakChinese);
beforeEach(() => void bindPlainSession());

const document = (own: Partial<FundDocument> = {}): FundDocument => ({
  id: 'D1',
  audit_at: '2026-12-24 08:00:00',
  business_type: '商品',
  order_type: '应付单',
  ...own,
});

describe('what is payable here is receivable there', () => {
  // The user's name for the document, its figure, and the title of its list; then head office's names and calls.
  const sides = [
    ['应收单', 'receivable_amount', '应收明细', 'PAYABLE_ORDER', 'payableorder.findall', '应付单', '应收金额'],
    ['应付单', 'payable_amount', '应付明细', 'RECEIVABLE_ORDER', 'receivableorder.find', '应收单', '应付金额'],
    ['收款单', 'receipt_amount', '收款明细', 'PAYMENT_ORDER', 'paymentorder.findall', '付款单', '实收金额'],
    ['付款单', 'payment_amount', '付款明细', 'RECEIPT_ORDER', 'receiptorder.find', '收款单', '实付金额'],
  ] as const;

  test.each(sides)('%s', async (ours, figure, title, there, list, theirs, word) => {
    expect([behindAmount(figure), behindTitle(title)]).toEqual([ours, ours]);
    const requests = answerWith(() => ({
      body: { code: 0, result: { content: [], total_elements: 0, summary: { total_amount: 0 } } },
    }));
    await contactOrders(ours)({ page: 1, size: 1, query_dtos: [] });
    expect(requests[0]!.url).toContain(`quorix.fund.${list}`);
    await fetchOssList({ ref_id: 'D1', ref_type: sideOf(ours)!.there });
    expect(requests[1]!.url).toContain(`ref_type=${there}`);
    // Records of head office name documents in its own words.
    const record = { id: 'X', business_type: theirs };
    expect([writeOffName(record, []), writeOffWords(record)[0]]).toEqual([ours, word]);
  });

  test.each([
    ['应付单', 'receivableorder.read', 'deposit'],
    ['应收单', 'payableorder.read', 'consume'],
    ['收款单', 'payableorder.read', 'consume'],
    ['别的单', 'payableorder.read', 'consume'],
  ])('cards behind %s are told by %s', async (order_type, path, told) => {
    const quick_order_info = {
      card_deposit_infos: [{ bizday: 'deposit' }],
      card_consume_infos: [{ bizday: 'consume' }],
    };
    const requests = answerWith(() => ({ body: { code: 0, result: { quick_order_info } } }));
    expect(await readCardFlows(document({ order_type }))).toEqual([{ bizday: told }]);
    expect(requests[0]!.url).toContain(path);
  });

  test('a document that the account does not know is the payment of nobody', () => {
    expect([sideOf('别的单'), sideOf('toString'), behindTitle('别的'), behindAmount('date')]).toEqual([
      undefined,
      undefined,
      undefined,
      undefined,
    ]);
    expect(writeOffWords({ id: 'X', business_type: '别的单' })).toEqual(['金额', '金额']);
  });
});

test('a day tells all that it has moved: receivables and payments in, payables and receipts out', () => {
  const day = { date: '2026-12-24', start_amount: 0, end_amount: 0 };
  const amounts = { receivable_amount: 0.1, payment_amount: 0.2, payable_amount: 1000.1, receipt_amount: 0.2 };
  expect(movedOn({ ...day, ...amounts })).toEqual({ in: 0.3, out: 1000.3 });
});

const fee = (item_name: string, quick_order_type = '外部费用单') => ({
  quick_order_type,
  order_details: [{ detail_num: 1, item_name }],
});
test.each<[Partial<FundDocument>, string]>([
  [{ quick_order_type: '调出单' }, '商品应付单-调出单'],
  [{ order_type: '收款单', quick_order_type: '调出单' }, '商品收款单'],
  [{ order_type: '付款单', pre: true }, '商品预付款单'],
  [{ business_type: 'EXT1' }, '押金应付单'],
  [{ business_type: 'EXT9' }, 'EXT9应付单'],
  // 13 characters fit, 14 don't.
  [fee('物业管理'), '商品应付单(物业管理-外部费用单)'],
  [fee('物业管理费'), '商品应付单(物业管理费-外部费用单)'],
  [fee('物业管理费用'), '商品应付单(物业管理费用-外部费...)'],
  [{ ...fee('物业管理费用'), quick_order_type: '调出单' }, '商品应付单-调出单'],
])('%j is titled %s', (own, title) => {
  const names = ['商品', '储值卡', '费用', '业务费用', '押金'];
  const types = businessTypeOptions(names.map((name) => ({ name, business_type: name === '押金' ? 'EXT1' : name })));
  expect(documentTitle(document(own), types)).toBe(title);
});

test.each<[Partial<FundDocument>, string[]]>([
  [{}, []],
  [{ pay_type: 'CONFIRMED' }, ['冻结中']],
  [{ pay_type: 'INVALID' }, ['已解冻']],
  [{ pay_type: 'INVALID', frozen_reason: [] }, []],
  [{ pay_type: 'INVALID', frozen_reason: ['EXPIRED', 'X9'] }, ['超时解冻', 'X9']],
])('%j is marked %j', (own, tags) => {
  expect(freezeTags(own).map(({ text }) => text)).toEqual(tags);
});

test.each<[Partial<FundDocument>, string[], string]>([
  [{ show_business_type: 'ITEM_CLIENT', quick_order_type: '调出单' }, ['sources', 'goods', 'settlement'], 'documents'],
  [{ show_business_type: 'CARD', business_type: '储值卡' }, ['sources', 'goods'], 'cards'],
  [{ show_business_type: 'FEE' }, ['goods'], 'documents'],
  [{ order_type: '付款单' }, ['sources'], 'documents'],
  [{ confirmed_id: 'F1', order_details: [{ detail_num: 1 }] }, ['sources', 'goods', 'freeze'], 'documents'],
  [{ business_type: '储值卡', quick_order_type: '微商城销售单V2' }, ['sources', 'cards'], 'documents'],
  [{ quick_order_type: '卡消费单' }, ['sources', 'goods', 'cards'], 'documents'],
  [{ quick_order_type: '门店结算', quick_order_info: {} }, ['sources'], 'settlement'],
])('%j shows %j', (own, parts, sources) => {
  expect(partsOf(document(own))).toEqual(parts);
  expect(sourcesOf(document(own)).kind).toBe(sources);
});

test('what was consumed with cards is added up by day, and stays as it was read', () => {
  const flows = [
    { bizday: '2026-12-02', consume_money: 10 },
    { bizday: '2026-12-01', consume_money: 1 },
    { bizday: '2026-12-02', consume_money: 5.5 },
  ];
  expect(flowsByDay(flows)).toMatchObject([
    { bizday: '2026-12-02', consume_money: 15.5, deposit_cash: 0 },
    { bizday: '2026-12-01', consume_money: 1 },
  ]);
  expect(flows[0]!.consume_money).toBe(10);
});

test('the documents around a transfer have their titles and money; what is zero stays away', () => {
  const out = {
    request_order_infos: [{ fid: 'YH1', money: 5 }, { fid: 'YH2' }],
    other_out_order_infos: null,
    difference_money: -2,
  };
  expect(relatedSections('调出单', out)).toEqual([
    {
      title: '关联要货单',
      rows: [
        { label: 'YH1', money: 5, type: '要货单' },
        { label: 'YH2', money: 0, type: '要货单' },
      ],
    },
    { rows: [{ label: '要货-调出差额', money: -2 }] },
  ]);
  const into = { inner_order_info: { fid: 'NB1', money: 3 }, out_order_info: { fid: '', other_money: 0 } };
  expect(relatedSections('调入单', into)).toEqual([
    {
      title: '关联内部申请单',
      rows: [{ label: 'NB1' }, { label: '单据金额', money: 3 }, { label: '批复金额', money: 0 }],
    },
  ]);
});

test('an account is asked about by what is known of its holders', () => {
  const nobody = { id: '', name: '' };
  expect(heldBy({ group: nobody, unit: nobody })).toEqual([]);
  expect(heldBy({ group: { id: 3, name: '' }, unit: { id: 5, name: '' } }).map(({ query_key }) => query_key)).toEqual([
    'dst_unit_id',
    'srcGroupId',
  ]);
});

describe('whose account it is', () => {
  const groups = [
    { id: 301, name: '甲' },
    { id: 302, name: '乙' },
  ];
  const answers = (usual: number | null) => ({
    defaultsrcgroup: usual && groups.find(({ id }) => id === usual),
    'settlementunit.wholesalerdefaultgroup': usual,
    'settlementunit.srcgroup': groups,
    'ordersettings.read': {},
  });
  const client = { userType: 'WHOLESALEUSER', branchNum: 2, branchUserCenterId: 902 };
  test.each<[string, object, number | null, string | undefined]>([
    ['a branch has its usual group', { branchNum: 11 }, 302, '乙'],
    ['a branch may have none', { branchNum: 11 }, null, undefined],
    ['nobody without a branch is asked about one', {}, 302, ''],
    ['a client has its usual group', client, 302, '乙'],
    ['a client whose group is not listed has the first', client, 9, '甲'],
  ])('%s', async (_, user, usual, name) => {
    bindPlainSession({ user });
    answerWith(({ url }) => {
      const call = Object.entries(answers(usual)).find(([path]) => url.includes(path))!;
      return { body: { code: 0, result: call[1] } };
    });
    expect((await findOwnAccount()).group?.name).toBe(name);
  });

  test('is told, or nothing is', async () => {
    bindPlainSession({ user: { branchNum: 11 } });
    answerWith(({ url }) => ({ body: url.includes('ordersettings') ? { code: 5, msg: '稍后再试' } : { code: 0 } }));
    await expect(findOwnAccount()).rejects.toThrow('稍后再试');
  });
});

const unit = (name: string) => ({ id: 1, name });
test.each([
  [[], '全部往来单位'],
  [['十个字的往来单位名称'], '十个字的往来单位名称'],
  [['十一个字的往来单位名称'], '十一个字的往来单位名...（共1项）'],
  [['人民路店', '湖滨店', '大学城店'], '人民路店，湖滨店，大...（共3项）'],
])('the units %j read %s', (names, words) => {
  expect(unitsInWords(names.map(unit))).toBe(words);
});

test('one business type of a statement always stays', () => {
  expect(toggleType(['商品', '费用'], '商品')).toEqual(['费用']);
  expect(toggleType(['费用'], '费用')).toEqual(['费用']);
  expect(toggleType(['费用'], '商品')).toEqual(['费用', '商品']);
});

test.each([
  [100, 0.6, 0.6],
  [33.33, 0.6, 0.2],
  [100, undefined, 0],
])('a recharge of %p at %p percent costs %p', (amount, rate, fee) => {
  expect(rechargeFee(amount, rate)).toBe(fee);
});
