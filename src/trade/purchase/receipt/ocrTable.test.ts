import { type OcrCell, ocrTableInfo } from '#/trade/purchase/receipt/ocrTable';

const picture = (...rows: (string | null)[][]) => ({
  tableInfo: {
    tableDetails: [
      {
        cellDetails: rows.flatMap((row, rowStart) =>
          row.flatMap((cellContent, columnEnd): OcrCell[] =>
            cellContent === null ? [] : [{ cellContent, rowStart, columnEnd }],
          ),
        ),
      },
    ],
  },
});

test('a delivery note is read by its captions', () => {
  const lines = ocrTableInfo(
    picture(
      ['单位名称：山东果品', '条码打印', null, null, null],
      ['送货单', null, null, null, null],
      ['商品条码', '商品名称', '单位', '单价', '数量'],
      ['6901234567892', '红富士', '箱', '3.33335', '3'],
      ['', '香梨', '斤', '1,200.00', '2.5'],
      ['6901234567893', '橙', '箱', '-3', '3箱'],
      [null, null, '合计', '99', '8'],
    ),
  );
  expect(lines).toEqual([
    {
      itemBarcode: '6901234567892',
      itemName: '红富士',
      itemUnit: '箱',
      itemPrice: 3.3334,
      itemQty: 3,
      itemMoney: 10.0002,
      checked: true,
    },
    {
      itemBarcode: '',
      itemName: '香梨',
      itemUnit: '斤',
      itemPrice: 1200,
      itemQty: 2.5,
      itemMoney: 3000,
      checked: true,
    },
    {
      itemBarcode: '6901234567893',
      itemName: '橙',
      itemUnit: '箱',
      itemPrice: 0,
      itemQty: 0,
      itemMoney: 0,
      checked: true,
    },
  ]);
});

test('without a barcode column the name column heads the table; without a table there is nothing', () => {
  expect(ocrTableInfo(picture(['品名', '数量'], ['橙', '4']))).toMatchObject([
    { itemBarcode: '', itemName: '橙', itemQty: 4 },
  ]);
  expect(ocrTableInfo({})).toBeUndefined();
});
