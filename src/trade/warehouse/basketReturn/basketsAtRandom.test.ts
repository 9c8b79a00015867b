import { round, sum } from '#/services/numbers/round';
import {
  basketReturnSlice,
  basketTotals,
  emptied,
  ofStore,
  type ReturnDraft,
  withBasketStock,
  withContainer,
  withCounts,
} from '#/trade/warehouse/basketReturn/basketReturn';
import { type BasketInventoryLine, createBasketReturn } from '#/trade/warehouse/basketReturn/basketReturnOrder';
import { atRandom } from '#test/atRandom';
import { bindPlainSession } from '#test/wire';

/** Baskets are counted and corrected at random, while the stock is read again and stores are changed. */

const stores = [11, 21].map((branchNum) => ({ branchNum, branchName: `${branchNum}` }));
const container = (containerNum: number, qty: number): BasketInventoryLine => ({
  containerNum,
  containerCode: `K${containerNum}`,
  containerName: '',
  containerGroupNum: 1,
  containerGroupName: '',
  containerPrice: [undefined, 0, 2.6, 12.345][containerNum % 4],
  money: 99,
  qty,
});

test('each basket that was counted last goes back once, and no other', () => {
  bindPlainSession();
  return atRandom(500, ({ pick }) => {
    const kinds = [1, 2, 3, 4, 5];
    const client = { branchNum: 2, wmsClientNum: 7 };
    let counted = new Map<number, { returnQty?: number; lossQty?: number }>();
    let draft: ReturnDraft = { ...basketReturnSlice.initialState, branch: stores[0] };
    const steps: (() => void)[] = [
      () => {
        const baskets = kinds.filter(() => pick([true, false])).map((kind) => container(kind, pick([0, 3, 9])));
        draft = withBasketStock(draft, draft.branch!, { client, baskets });
      },
      () => {
        draft = withContainer(draft, container(pick(kinds), 0)) ?? draft;
      },
      () => {
        if (!draft.baskets.length) return;
        const line = pick(draft.baskets);
        for (const returnQty of [1, 12, pick([0, 1, 2])]) {
          const counts = { returnQty, lossQty: pick([undefined, 0, 3]) };
          draft = withCounts(draft, { ...line, ...counts });
          counted.set(line.containerNum, counts);
        }
      },
      () => {
        // The device stores the draft.
        draft = JSON.parse(JSON.stringify(draft));
      },
    ];
    const resets = [() => emptied(draft), () => ofStore(draft, pick(stores))];
    for (let step = 0; step < 12; step += 1) {
      if (pick([0, 0, 0, 0, 0, 1])) {
        const { branch } = draft;
        const reset = pick(resets);
        draft = reset();
        if (reset === resets[0] || draft.branch !== branch) counted = new Map();
      } else pick(steps)();
    }
    const wanted = [...counted].filter(([, { returnQty, lossQty }]) => returnQty || lossQty);
    const { basketReturnOrderDetails: sent } = createBasketReturn(draft.baskets, client);
    const shown = sent.map(({ containerNum, returnQty, lossQty }) => [containerNum, returnQty, lossQty]);
    expect(shown.sort()).toEqual(wanted.map(([kind, counts]) => [kind, counts.returnQty, counts.lossQty ?? 0]).sort());
    const { returned } = basketTotals(
      draft.baskets.map((each) => ({ price: each.containerPrice, returned: each.returnQty })),
    );
    expect(returned.money).toBe(round(sum(sent.map(({ money }) => money)), 2));
  });
});
