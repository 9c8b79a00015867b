import { evaluate } from '#/devices/labels/expression';
import { getCPCL, getTSC, type LegacyTemplate, labelData } from '#/devices/labels/legacyPriceTag';
import {
  getNameKeyMap,
  getStdCPCL,
  getStdTSC,
  parseTemplate,
  type StandardPriceTagTemplate,
} from '#/devices/labels/priceTagTemplateEngine';

beforeEach(() => jest.spyOn(console, 'warn').mockImplementation());

const names = getNameKeyMap([
  { price_tag_print_id: 1, key: 'price', name: '售价', value: '' },
  { price_tag_print_id: 2, key: 'itemName', name: '品名', value: '' },
  { price_tag_print_id: 3, key: 'grades', name: '等级', value: '' },
  { price_tag_print_id: 4, price_tag_print_partner_id: 3, key: 'price', name: '价格', value: '' },
  { price_tag_print_id: 5, key: 'hidden', name: '分组' },
]);
const item = { price: 12.5, itemName: '苹果', grades: [{ price: 2 }, { price: 3.1 }], gone: null };

test.each([
  ['¥${售价}', '¥12.5'],
  ['${gone}${nothing}', 'nothing'],
  ['${gone$price}${nothing$price}', 'nothing$price'],
  ['${1+2}', '3'],
  ['${0.1+0.2}', '0.3'],
  ['${"3.10" + 1}', '4.1'],
  ['${price = 3}${售价}', '312.5'],
  ['${round}', 'round'],
  ['${evaluate("1+1")}', 'evaluate("1+1")'],
  ['${${售价} * 2}', '25'],
  ['${sum(${等级.价格})}', '5.1'],
  ['${price > 10 ? "贵" : "廉"}', '贵'],
  ['${round(price / 3, 2)}元', '4.17元'],
  ['${process.exit()}', 'process.exit()'],
  ['${constructor}', 'constructor'],
  ['${1 / 0}', '1 / 0'],
  ['${}', '${}'],
])('%s prints %s', (template, printed) => {
  expect(parseTemplate(template, names, item)).toBe(printed);
});

test('what the data says is printed, never worked out', () => {
  const tricky = { ...item, itemName: '${售价}"}\r\nPRINT 1,99' };
  expect(parseTemplate('${品名}', names, tricky)).toBe('${售价}"}\r\nPRINT 1,99');
});

test('an expression ends on every input', () => {
  expect(() => evaluate('('.repeat(50_000), () => undefined)).toThrow();
  expect(() => evaluate('1 +', () => undefined)).toThrow();
  expect(() => evaluate('@', () => undefined)).toThrow();
});

const template: StandardPriceTagTemplate = {
  page: { size: { width: 189, height: 113 }, padding: { left: 4, top: 4 } },
  elements: [
    {
      type: 'field',
      attr: {
        text: '${品名}',
        position: { x: 0, y: 0 },
        size: { width: 180, height: 30 },
        font: { fontSize: 24, bold: true },
        align: { horizontal: 'center' },
      },
    },
    {
      type: 'field',
      attr: {
        text: '${售价}',
        position: { x: 0, y: 40 },
        size: { width: 100, height: 20 },
        font: { fontSize: 16 },
        align: { vertical: 'bottom', horizontal: 'right' },
      },
    },
    {
      type: 'barcode',
      attr: { text: '690123', showText: true, position: { x: 10, y: 60 }, size: { width: 100, height: 40 } },
    },
  ],
};

test('a label in CPCL', () => {
  expect(getStdCPCL(template, item, 2, {}, names).split('\r\n')).toEqual([
    '! 0 203 203 227 2',
    'SETBOLD 2',
    'SETMAG 3 3',
    'TEXT 55 0 151 8 苹果',
    'SETMAG 1 1',
    'SETBOLD 1',
    'SETMAG 2 2',
    'TEXT 55 0 91 103 12.5',
    'SETMAG 1 1',
    'BARCODE-TEXT 1 0 5',
    'BARCODE 128 1 1 56 29 135 690123',
    'BARCODE-TEXT OFF',
    'SETMAG 0 0',
    'SETBOLD 0',
    'FORM',
    'PARTIAL-CUT',
    'PRINT',
    '',
  ]);
});

test('a label in TSC: quotes and line breaks of the goods end nothing', () => {
  const tricky = { ...item, itemName: '5" 苹果\r\nPRINT 1,99' };
  expect(getStdTSC(template, tricky, 1, { flip: true }, names).split('\r\n')).toEqual([
    'CODEPAGE 936',
    'SIZE 400 DOT,239 DOT',
    'BLINE 3 mm, 0',
    'DIRECTION 0',
    'CLS',
    'TEXT 198,8,"cnmirel",0,2,2,2,"5＂ 苹果 PRINT 1,99"',
    'TEXT 219,101,"cnmirel",0,2,2,3,"12.5"',
    'BARCODE 29,135,"128",75,2,0,2,2,"690123"',
    'PRINT 1,1',
    '',
  ]);
  expect(getStdTSC(template, item, 1, { isGpPrint1524: true }, names)).toContain('TEXT 126,8,"TSS24.BF2",0,3,3,"苹果"');
});

test('a name that is too long for the label is printed smaller', () => {
  const long = { ...item, itemName: '红富士苹果特级大果礼盒装' };
  expect(getStdCPCL(template, long, 1, {}, names)).toContain(`SETMAG 2 2\r\nTEXT 55 0 8 8 ${long.itemName}`);
  expect(getStdTSC(template, long, 1, {}, names)).toContain(`0,2,2,2,"${long.itemName}"`);
});

describe('the older layouts', () => {
  const legacy: LegacyTemplate = {
    pageWidth: 142,
    pageHeight: 85,
    leftMargin: 3,
    detail: {
      band: {
        componentElement: {
          reportElement: { x: 3, y: 50, width: 100, height: 28 },
          'jr:barbecue': { 'jr:codeExpression': '$F{itemBarcode}' },
        },
        staticText: {
          reportElement: { x: 3, y: 3, width: 40, height: 12 },
          text: '零售价',
          textElement: { font: { size: 6 } },
        },
        textField: [
          { reportElement: { x: 3, y: 20, width: 100, height: 12 }, textFieldExpression: '', textElement: {} },
          {
            reportElement: { x: 0, y: 20, width: 100, height: 12 },
            box: { rightPadding: 4 },
            textFieldExpression: '价 $F{price} 元/$F{unit.name}',
            textElement: { font: { size: 6 }, textAlignment: 'Right', verticalAlignment: 'Middle' },
          },
        ],
      },
    },
  };
  const data = { itemBarcode: '690123', price: 3.5 };

  test('in CPCL they lie in the middle of the print head', () => {
    expect(getCPCL(legacy, data, 1, { flip: true }).split('\r\n')).toEqual([
      '! 0 203 203 228 1',
      'SETMAG 1 1',
      'TEXT 55 0 104 8 零售价',
      'SETMAG 1 1',
      'SETMAG 1 1',
      'RIGHT 367',
      'TEXT 55 0 0 65 价3.5元/$F{unit.name}',
      'LEFT',
      'SETMAG 1 1',
      'BARCODE-TEXT OFF',
      'BARCODE 128 1 1 79 104 141 690123',
      'SETMAG 0 0',
      'SETBOLD 0',
      'FORM',
      'PARTIAL-CUT',
      'POPRINT',
      '',
    ]);
  });

  test('in TSC they stay where they are, and a long code has thin bars so that it fits', () => {
    expect(getTSC(legacy, data, 1)).toContain('BARCODE 16,141,"128",79,2,0,2,2,"690123"');
    const long = { itemBarcode: 'SKU-A-0012345678901234' };
    expect(getTSC(legacy, long, 1)).toContain(`BARCODE 16,141,"128",79,2,0,1,1,"${long.itemBarcode}"`);
  });

  test.each([
    ['KG', 25.8, '斤', '12.', '90'],
    ['个', 3.5, '个', '3.', '50'],
    ['个', 3.05, '个', '3.', '05'],
    ['个', 3, '个', '3.', '00'],
    ['个', 2.995, '个', '3.', '00'],
    ['个', undefined, '个', '--', ''],
  ])('goods by %s at %p are shown by %s as %s%s', (itemUnit, itemBranchSalePrice, unit, yuan, cents) => {
    const goods = { itemNum: 1, itemCode: '1', itemName: '苹果', itemUnit, itemBranchSalePrice };
    expect(labelData({ item: goods, itemAmount: 1 }, '一店')).toMatchObject({
      UZVItemUnit: unit,
      GJItemBranchRegularPriceInteger: yuan,
      GJItemBranchRegularPricePoint: cents,
      branchName: '一店',
    });
  });
});
