import { changeLine } from '#/services/documents/changeLine';
import { bookedMoney } from '#/services/documents/lineMoney';
import type { GoodsRecord } from '#/services/goods/records';
import { unitsOf } from '#/services/goods/units';
import { product, sum } from '#/services/numbers/round';
import { getSession } from '#/services/session/session';
import type { AssembleSplitLine } from '#/trade/production/assembly/assembleSplit';
import { kitAsLine, kitFromLine, putLine } from '#/trade/production/assembly/assembleSplitDocument';
import { countsAssisted } from '#/trade/production/assembly/assembleSplitService';
import { isBalanced, kitMoney, reckon } from '#/trade/production/assembly/kitMoney';
import { createOrders } from '#/trade/production/assembly/newOrders';
import { atRandom, type Random } from '#test/atRandom';
import { answerWith, bindPlainSession } from '#test/wire';

/** Random kits are taken apart, or put together from their parts, and then the other way round. */

const goodsOf = ({ pick }: Random, itemNum: number): GoodsRecord => ({
  itemNum,
  itemCode: '',
  itemName: '',
  itemUnit: '公斤',
  itemInventoryUnit: '箱',
  itemInventoryRate: pick([0, 12, 15]),
  itemAssistUnit: pick([undefined, '只']),
  itemAssistRate: pick([undefined, 0.26, 2.5]),
  itemCostPrice: pick([undefined, 0, 0.335, 12.345]),
  itemBranchSalePrice: pick([undefined, 0, 1, 9.99]),
});

/** Chooses a unit for a line in its editor, and types a quantity, with a wrong digit first. */
function counted(line: AssembleSplitLine, goods: GoodsRecord, { pick }: Random): AssembleSplitLine {
  const unit = pick(unitsOf(goods, { enableAssistUnit: countsAssisted(goods, getSession().setting) }));
  const changes = [pick([{ unit }, {}]), { useQty: 1 }, { useQty: 0 }, { useQty: pick([3, 12, 0.487]) }];
  return changes.reduce((now, change) => changeLine(now, change, { kind: 'assembly', goods }).line, line);
}

test('a kit holds the goods and the money of its parts, and they are the same kit again', () =>
  atRandom(300, async (random) => {
    const { pick } = random;
    bindPlainSession({ setting: { enableAssistUnit: pick([true, false]), enableAssistQty: true } });
    const parts = [1, 2, 3, 4].slice(0, pick([1, 2, 4])).map((number) => goodsOf(random, number));
    const amounts = parts.map(() => pick([1, 3, 0.487]));
    const posItemKits = parts.map(({ itemNum }, i) => ({
      itemNum: 9,
      kitItemNum: itemNum,
      posItemKitAmount: amounts[i]!,
    }));
    const goods = { ...goodsOf(random, 9), posItemKits };
    answerWith(() => ({ body: { code: 0, content: parts } }));
    const place = { branch: { branchNum: 11, branchName: '' }, storehouse: { storehouseNum: 1, storehouseName: '' } };
    const types = pick([
      ['拆分', '组合'],
      ['组合', '拆分'],
    ] as const);
    const [begun] = await createOrders({ ...place, assembleSplitType: types[0], kits: [{ goods }] });

    const kits = kitFromLine(counted(kitAsLine(begun!), goods, random))(begun!);
    expect(kits.details.map(({ itemQty }) => itemQty)).toEqual(
      amounts.map((amount) => product(kits.assembleSplitAmount, amount)),
    );

    const own = kits.details[0]!;
    const order = reckon(pick([kits, putLine(own, counted(own, parts[0]!, random))(kits)]));
    const again = reckon({ ...order, assembleSplitType: types[1] });
    for (const each of [order, again]) {
      expect(isBalanced(each)).toBe(true);
      expect(sum(each.details.map(bookedMoney))).toBe(kitMoney(order));
      expect(Math.min(...each.details.map(({ itemPrice }) => itemPrice))).toBeGreaterThanOrEqual(0);
    }
  }));
