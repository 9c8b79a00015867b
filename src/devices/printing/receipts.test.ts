import { gbk } from '#/devices/printing/gbk';
import { getESC } from '#/devices/printing/onlineOrderSlip';
import {
  inCommonForm,
  type PrintableOrder,
  type PrintedLine,
  type TPrintOrderType,
} from '#/devices/printing/printedOrder';
import { type PrintTemplateElement, printTemp } from '#/devices/printing/printTemplate';
import { builtInReceipt, generateStrPrintList } from '#/devices/printing/receiptLayouts';
import { soldTotal } from '#/devices/printing/receiptText';
import { features } from '#/services/session/features';
import { bindSession, type SessionState } from '#/services/session/session';

jest.replaceProperty(features, 'signatureLine', ['10001']);

const signedInAt = (bookCode: string) =>
  bindSession({ getState: () => ({ user: { bookCode } }) as SessionState, dispatch: (action) => action });
beforeEach(() => signedInAt(''));

/** Returns a readable form of a receipt: text as it is, commands by name in angle brackets, a tab as →. */
const COMMANDS: [bytes: string, name: string][] = [
  ['1b40', 'init'],
  ['1d578001', '58mm'],
  ['1d577002', '80mm'],
  ['1b330f200a1b32', 'gap'],
  ['1b6100', 'left'],
  ['1b6101', 'centre'],
  ['1b6102', 'right'],
  ['1b4500', 'plain'],
  ['1b4501', 'bold'],
  ['1d2100', 'small'],
  ['1d2101', 'tall'],
  ['1d2122', 'large'],
];
const expected = (receipt: string): number[] =>
  receipt.split(/(<[\w]+>)/).flatMap((part) => {
    const command = COMMANDS.find(([, name]) => `<${name}>` === part);
    return command ? [...Buffer.from(command[0], 'hex')] : gbk(part.replaceAll('→', '\t'));
  });
const expectReceipt = (bytes: number[], receipt: string) =>
  expect(Buffer.from(bytes).toString('hex')).toBe(Buffer.from(expected(receipt)).toString('hex'));

const order = {
  orderFid: 'SH001',
  supplierName: '山东果品',
  branchNum: 1,
  branchName: '一店',
  orderCreateTime: '2024-05-01 10:00:00',
  orderTotalMoney: 61.005,
  details: [
    {
      itemName: '红富士苹果特级大果礼盒',
      itemBarcodes: '6901234567892,2',
      itemUseQty: 2,
      itemUseUnit: '箱',
      itemUsePrice: 5,
      itemMoney: 10,
      itemQty: 24,
      itemUnit: '个',
      itemPrice: 0.42,
    },
    {
      itemName: '梨',
      itemUseUnit: '公斤',
      itemUsePrice: 12.345,
      // Calculated figures may have endless digits.
      itemMoney: 51.00500000000001,
      itemUseQty: 4.130000000000001,
      itemQty: 4.13,
      itemUnit: '公斤',
      itemPrice: 12.345,
    },
  ],
};
const RULE32 = '-'.repeat(32);
const RULE48 = '-'.repeat(48);

test('a delivery on 58 mm paper', () => {
  expectReceipt(
    builtInReceipt('RECEIVE', order),
    `<init><58mm><centre><bold><tall>收货单\n \n<left><plain><small>单号：SH001\n供应商：山东果品\n收货门店：1|一店\n日期：2024-05-01 10:00:00\n \n` +
      `名称 条码 数量 单价/单位 小计\n${RULE32}\n` +
      `红富士苹果特级大果礼盒\n6901234567892\n2→5元/箱→→10\n \n` +
      `梨\n4.13→12.35元/公斤→51.005\n \n` +
      `${RULE32}\n备注：-\n合计：→→→61.01\n \n \n \n`,
  );
});

test('hidden prices, and lines to sign on for the account sets that want them when they print', () => {
  signedInAt('10001');
  expectReceipt(
    builtInReceipt('RECEIVE', { ...order, details: order.details.slice(1) }, 58, false),
    `<init><58mm><centre><bold><tall>收货单\n \n<left><plain><small>单号：SH001\n供应商：山东果品\n收货门店：1|一店\n日期：2024-05-01 10:00:00\n \n` +
      `名称 条码 数量 单价/单位 小计\n${RULE32}\n梨\n4.13→***元/公斤→***\n \n` +
      `${RULE32}\n备注：-\n合计：→→→***\n验收人签字：\n \n \n \n审核人签字：\n \n \n \n`,
  );
});

test('a delivery on 80 mm paper: long names go on below, and each row fills the paper', () => {
  expectReceipt(
    builtInReceipt('RECEIVE', order, 80),
    `<init><80mm><centre><bold><tall>收货单\n \n<left><plain><small>单号：SH001\n供应商：山东果品\n收货门店：1|一店\n日期：2024-05-01 10:00:00\n \n` +
      `名称/条码→数量→单价/单位→小计\n${RULE48}\n` +
      `红富士苹果特级→2→5元/箱→→10→大果礼盒→ → →→ →6901234567892→ → →→ →<gap>` +
      `梨→→4.13→12.35元/公斤→51.01→${RULE48}\n备注：-\n合计：→→→→→61.01\n\n \n \n \n`,
  );
});

test('other kinds: base units, thin gaps, money worked out, and what nobody entered', () => {
  expectReceipt(
    builtInReceipt('WHOLESALE_SALE', { ...order, storehouseName: '总仓', clientName: '李记' }),
    `<init><58mm><centre><bold><tall>批发销售单\n \n<left><plain><small>单号：SH001\n仓库：总仓\n客户：李记\n销售门店：1|一店\n日期：2024-05-01 10:00:00\n \n` +
      `名称 条码 数量 单价/单位 小计\n${RULE32}\n` +
      `红富士苹果特级大果礼盒\n6901234567892\n2→5元/箱→→10\n24→0.42元/个→<gap>` +
      `梨\n4.13→12.35元/公斤→50.98\n${RULE32}\n备注：-\n合计：→→→60.98\n \n \n \n`,
  );
  const bare = { details: [{ itemName: '梨', itemUseUnit: '箱', itemUnit: '个' }] };
  const wide = Buffer.from(builtInReceipt('TRANSFER_OUT', bare, 80)).toString('latin1');
  expect(wide).toContain(Buffer.from(gbk('梨\t\t0\t0元/箱\t\t0\t \t\t0\t0元/个\t\t \t')).toString('latin1'));
  const inner = Buffer.from(builtInReceipt('INNER_APPLY', { innerOrderStateCode: 19 })).toString('latin1');
  expect(inner).toContain(Buffer.from(gbk(`调往门店：-|\n申请门店：-|\n`)).toString('latin1'));
  expect(inner).toContain(Buffer.from(gbk(`状态：拒绝\n`)).toString('latin1'));
});

test.each([
  ['a'.repeat(20), 16, [15, 5]],
  ['果'.repeat(10), 16, [14, 6]],
  ['12345678', 8, [7, 1]],
  ['a果'.repeat(6), 9, [7, 8, 3]],
  ['', 16, []],
])('"%s" in columns of %p', (text, width, widths) => {
  const pieces = generateStrPrintList(text, width);
  expect(pieces.map((piece) => piece.width)).toEqual(widths);
  expect(pieces.map((piece) => piece.text).join('')).toBe(text);
});

describe('a receipt laid out by the back office', () => {
  const elements: PrintTemplateElement[] = [
    { type: 'ORDER_TYPE', custom_text: '调出单', align: 'CENTER', font_size: 'LARGE', bold: true },
    { type: 'ORDER_NO', name: '单号' },
    { type: 'LINE' },
    {
      type: 'PRODUCT_INFO',
      product_detail: [
        { type: 'PRODUCT_NAME', name: '名称' },
        { type: 'PRODUCT_COUNT', name: '数量' },
        { type: 'PRODUCT_PRICE', name: '单价' },
        { type: 'PRODUCT_UNIT', name: '单位' },
        { type: 'PRODUCT_MONEY', name: '小计' },
      ],
    },
    { type: 'SUMMARY', name: '合计', align: 'JUSTIFY' },
  ];
  const one = { ...order, details: order.details.slice(0, 1) };

  test('on 58 mm paper', () => {
    expectReceipt(
      printTemp(elements, one, 'TRANSFER_OUT', 58),
      `<bold><large><centre>调出单\n<plain><small><left>单号：SH001\n<small>${RULE32}\n<small><left><plain>` +
        `名称 数量 单价/单位 小计\n${RULE32}\n红富士苹果特级大果礼盒\n2→5元/箱→→10\n24→0.42元/个→10\n \n${RULE32}\n` +
        `<plain><small><left>合计：${' '.repeat(21)}61.01\n`,
    );
  });

  test('on 80 mm paper', () => {
    const pad = (text: string, width: number) => text + ' '.repeat(width - gbk(text).length);
    const row = (name: string, count: string, price: string, money: string) =>
      `${pad(name, 16)}${pad(count, 8)}${pad(price, 16)}${pad(money, 8)}\n`;
    const dear = { ...one, details: [{ ...one.details[0], itemMoney: 12000.45 }] };
    expectReceipt(
      printTemp(elements.slice(3, 4), dear, 'TRANSFER_OUT', 80),
      `<small><left><plain>${row('名称', '数量', '单价/单位', '小计')}${RULE48}\n` +
        `${row('红富士苹果特级', '2', '5元/箱', '12000.45')}${row('大果礼盒', '', '', '')}${row('', '', '', '')}${RULE48}\n`,
    );
  });

  test('lines that are stored without their money cost quantity times price', () => {
    const sold = { itemName: '梨', itemUseQty: 3, itemUseUnit: '箱', itemUsePrice: 5 };
    const money = { type: 'PRODUCT_INFO', product_detail: [{ type: 'PRODUCT_MONEY' as const, name: '小计' }] };
    expectReceipt(
      printTemp([money], { details: [sold] }, 'WHOLESALE_SALE', 58),
      `<small><left><plain>小计\n${RULE32}\n15\n \n${RULE32}\n`,
    );
  });

  test.each<[TPrintOrderType, PrintableOrder, string]>([
    ['TRANSFER_OUT', { orderState: 1 }, '待审核'],
    ['TRANSFER_OUT', { orderState: 3 }, '已审核'],
    ['TRANSFER_OUT', { orderState: 1, orderStateName: '作废' }, '已作废'],
    ['WHOLESALE_RETURN', { state: { stateCode: 1 } }, '待审核'],
    ['WHOLESALE_RETURN', { state: { stateCode: 7 } }, '已作废'],
    ['WHOLESALE_SALE', { state: { stateCode: 3 } }, '已审核'],
    ['WHOLESALE_SALE', { state: { stateCode: 5 } }, '已作废'],
    ['INNER_APPLY', { innerOrderStateCode: 23 }, '拒绝'],
    ['INNER_APPLY', { innerOrderStateCode: 7, innerOrderStateName: '批复|作废' }, '已作废'],
  ])('%s in %j prints %s', (kind, state, text) => {
    expectReceipt(
      printTemp([{ type: 'ORDER_STATUS', name: '状态' }], { ...order, ...state }, kind, 58),
      `<plain><small><left>状态：${text}\n`,
    );
  });

  test.each<[Partial<PrintTemplateElement>, PrintableOrder, string]>([
    [{}, {}, `<small><left>备注：${' '.repeat(25)}-`],
    [{ font_size: 'LARGE' }, { orderMemo: '急' }, '<large><left>备注：  急'],
    [{ font_size: 'LARGE' }, { orderMemo: '今天到货' }, '<large><left>备注：今天到货'],
  ])('a value at the right edge stays in its line: %j, %j', (own, memo, line) => {
    const element: PrintTemplateElement = { type: 'MEMO', name: '备注', align: 'JUSTIFY', ...own };
    expectReceipt(printTemp([element], memo, 'RECEIVE', 58), `<plain>${line}\n`);
  });

  test('a text of several lines keeps them', () => {
    const element: PrintTemplateElement = { type: 'CUSTOM_TEXT', custom_text: '谢谢\r\n\r\n再来', align: 'CENTER' };
    const lines = ['谢谢', ' ', '再来'].map((line) => `<plain><small><centre>${line}\n`).join('');
    expectReceipt(printTemp([element], {}, 'RECEIVE', 58), lines);
  });
});

test('names reset no printer and open no drawer; what is missing is a dash, never "null"', () => {
  const line = { itemName: '梨\u001b@\u001bp\u0000', itemUseQty: 1, itemUseUnit: null, itemUnit: null } as unknown;
  const details = [line, { itemName: null }] as PrintedLine[];
  const named = { ...order, supplierName: '果\u0010\u0014园', details };
  for (const paper of [58, 80]) {
    for (const kind of ['RECEIVE', 'TRANSFER_OUT', 'WHOLESALE_SALE'] as const) {
      const bytes = Buffer.from(builtInReceipt(kind, named, paper)).toString('latin1');
      for (const wrong of ['null', 'undefined', '\u001bp', '\u0010\u0014']) expect(bytes).not.toContain(wrong);
      expect(bytes.lastIndexOf('\u001b@')).toBe(0);
    }
  }
});

test('the slip of an online order', () => {
  const slip = getESC({
    seq: 5,
    shipping_type: '2',
    formatted_expected_delivery_time: ['10:00', '11:00'],
    order_items: [{ title: '苹果\u001b[大]', price: 3, num: 2 }],
    payment: 6,
  });
  expect(
    slip.startsWith('\x1d!\x01\x10\r\n\x1ba\x01\r\n\x1bE\x01\r\n\x1b3\x06\r\n#5#-\r\n\x1d!\x00\x00\r\n门店名称:-\r\n'),
  ).toBe(true);
  expect(slip).toContain('门店自提\r\n\x1ba\x00\r\n预计自提时间:10:00~11:00\r\n单号:-\r\n');
  expect(slip).toContain('苹果 [大]\r\n3\t\t\t2\r\n');
  expect(slip.endsWith('退款：-元\r\n \r\n \r\n\x1b@\r\n')).toBe(true);
  expect(getESC({ shipping_type: 1, formatted_expected_delivery_time: ['10:00'] })).toContain(
    '快递发货\r\n\x1ba\x00\r\n单号:',
  );
});

test('5 pieces of 24 cost on paper what they cost', () => {
  const fivePieces = { itemUseQty: 0.208, itemUseRate: 24, itemQty: 5, itemUsePrice: 1000 };
  const applied = Object.entries(fivePieces).map(([name, value]) => [name.replace('item', 'innerOrderDetail'), value]);
  const { details } = inCommonForm({ innerOrderDetails: [Object.fromEntries(applied)] }, 'INNER_APPLY');
  expect([[fivePieces], details].map(soldTotal)).toEqual(['208.33', '208.33']);
});

test('the total on paper is that of the lines above it, which is what the client owes', () => {
  const weighed = { itemUseQty: 0.5, itemUsePrice: 2.69 };
  expect(soldTotal([weighed, weighed, weighed])).toBe('4.05');
});
