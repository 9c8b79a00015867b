import {
  type CatalogueGoods,
  CODES,
  createTable,
  GOODS,
  goodsColumns,
  putHeap,
  rowOf,
} from '#/trade/stock/count/catalogueTables';
import { withCatalogue } from '#/trade/stock/count/database';
import { openDatabase } from '#/trade/stock/count/openDatabase';

test('a catalogue from before codes were kept apart gets them, whatever signs they hold', async () => {
  const device = await openDatabase('quorix');
  await device.exec(createTable(GOODS, goodsColumns));
  const goods: CatalogueGoods = {
    itemNum: 1,
    itemName: '苹果',
    itemCode: 'A\\1"',
    itemUnit: '个',
    itemBars: [{ itemBarCode: '69' }, { itemBarCode: '70' }],
  };
  await device.all(...putHeap(GOODS, goodsColumns, [rowOf(goods, goodsColumns, '10001')]));

  const codes = await withCatalogue(({ db }) => db.all<{ code: string }>(`SELECT code FROM ${CODES} ORDER BY code`));
  expect(codes.map(({ code }) => code)).toEqual(['69', '70', 'A\\1"']);
});
