import { activity } from '#/trade/till/promotion/activity';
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
  await expect(stop()).rejects.toThrow('网络连接异常');
  await stop();
  expect((await linesOf()).map(({ cancel }) => !!cancel)).toEqual([true, false]);
  // Where no reply was lost, the refusal stands: somebody else has stopped it.
  await stop(second);
  await expect(stop(second)).rejects.toThrow('该商品不能中止');
});
