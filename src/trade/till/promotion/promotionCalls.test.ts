import { activity } from '#/trade/till/promotion/activity';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import type { Promotion } from '#/trade/till/promotion/promotion';
import type { PromotionKind } from '#/trade/till/promotion/promotionKind';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';
import { openBackOffice } from '#test/tradeOffice';

test.each([
  ['promoteActivity', activity],
  ['quantityOffer', quantityOffer],
] as const)('a line of a %s is stopped once, whatever happens to the reply', async (documents, { calls, object }) => {
  const { world, faults } = openBackOffice();
  const no = world.documents(documents).find({ orderState: 'AUDITED' })[0]!.orderFid;
  const linesOf = async () => (await calls.read(no)).details;
  const [first, second] = await linesOf();
  const stop = (line = first) => calls.stopLine({ no, goods: line!.posVariant });
  faults.push({ path: `cancel${object}detail`, drop: 'reply', times: 1 });
  await stop();
  expect((await linesOf()).map(({ cancel }) => !!cancel)).toEqual([true, false]);
  // Without a lost reply the refusal is shown, as another user has stopped the line.
  await stop(second);
  await expect(stop(second)).rejects.toThrow('该商品不能中止');
});

test.each([activity, amountOffer, quantityOffer])(
  'a $name of a colleague on other goods is not taken for one whose reply was lost',
  async (each) => {
    const kind = each as unknown as PromotionKind<Promotion>;
    const { world } = openBackOffice();
    const [milk, bread, apple] = world.goods.map(({ itemNum, itemName }) => ({ itemNum, itemName }));
    const on = (...goods: (typeof milk)[]) => {
      const order = kind.plan();
      const details = goods.map((posVariant) => ({
        posVariant: posVariant!,
        ...kind.newLine?.(5, posVariant!, order),
      }));
      return { order: { ...order, details } };
    };
    const theirs = String(await kind.saved.send(on(milk, bread), { audit: false }, {} as never));
    const isTakenFor = async (sent: ReturnType<typeof on>) =>
      (await kind.saved.find!(sent)).find(({ number }) => number === theirs)?.holds();
    expect(await isTakenFor(on(milk, bread))).toBe(true);
    expect(await isTakenFor(on(milk, apple))).toBe(false);
  },
);
