import type { Opening } from '#/documents/openDocument';
import type { SavedKind } from '#/documents/savedKind';
import { changeLine } from '#/services/documents/changeLine';
import { bookedMoney } from '#/services/documents/lineMoney';
import type { LineChange } from '#/services/documents/lineRules';
import type { OrderLine } from '#/services/goods/records';
import { unitsOf } from '#/services/goods/units';
import { product, round } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import { atRandom, type Random } from '#test/atRandom';
import { beginWith, type GoodsDocument, goodsDocuments, type WithOrder } from '#test/goodsDocuments';
import { milkOf, openBackOffice } from '#test/tradeOffice';
import { bindPlainSession } from '#test/wire';

/** Lines of every kind of document are typed at random, saved and opened from the list. */

const shown = (line: OrderLine) => ({
  quantities: [round(line.itemUseQty, 3), line.itemUseUnit, round(line.itemQty, 4)],
  prices: [round(line.itemUsePrice, 4), round(line.itemPrice, 4), bookedMoney(line)],
  free: line.itemPresentUseQty && [
    line.itemPresentUseQty,
    line.itemPresentUnit,
    round(product(line.itemPresentUseQty, line.itemPresentUseRate ?? 0), 3),
  ],
});

function typed(line: OrderLine, { rules: kind }: GoodsDocument, goods: ReturnType<typeof milkOf>, { pick }: Random) {
  const { setting } = getSession();
  const changes: LineChange[] = [
    { unit: pick(unitsOf(goods, setting)) },
    { useQty: pick([1, 3, 0.487, 0.208]) },
    pick([{}, { qty: 5 }, { qty: 7.123 }]),
    pick([{}, { usePrice: 0 }, { usePrice: 9.99 }, { price: 0.333 }, { money: 29.99 }]),
    'itemPresentUnit' in line
      ? pick([{}, { presentUseQty: 2 }, { presentUseQty: 3, presentUnit: { label: goods.itemUnit, value: 1 } }])
      : {},
  ];
  return changes.reduce((now, change) => changeLine(now, change, { kind, goods }).line, line);
}

test.each<[string, GoodsDocument]>(Object.entries(goodsDocuments))('%s is opened as it was saved', (_, document) =>
  atRandom(15, async (random) => {
    const { pick } = random;
    const office = openBackOffice();
    const { setting, ...session } = getSession();
    const switches = { enableAssistUnit: pick([true, false]), transferPriceRounding: pick([true, false]) };
    bindPlainSession({ ...session, setting: { ...setting, ...switches } });
    const milk = milkOf(office);
    const weighed = { itemUnit: '公斤', itemAssistUnit: '只', itemAssistRate: pick([0.26, 2.5]) };
    Object.assign(milk, pick([weighed, { itemAssistUnit: undefined }, {}]));
    const begun = beginWith(document, [milk]);
    const line = typed(begun.order.details[0]!, document, milk, random);

    const documents = office.world.documents(document.documents);
    const known = new Set(documents.find({ limit: 1000 }).map(({ orderFid }) => orderFid));
    const { send } = document.kind as SavedKind<WithOrder, unknown>;
    await send({ ...begun, order: { ...begun.order, details: [line] } }, { audit: false }, { arrived: 0, report() {} });
    const row = documents.find({ limit: 1000 }).find(({ orderFid }) => !known.has(orderFid));
    const opened = await (document.opening(row as never) as Opening<WithOrder>).read();
    expect(opened.order.details.map(shown)).toEqual([shown(line)]);
  }),
);
