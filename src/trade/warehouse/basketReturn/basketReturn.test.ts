import {
  basketReturnSlice,
  basketTotals,
  depositOf,
  missingInReturn,
  objectionTo,
  type ReturnDraft,
  withBasketStock,
  withContainer,
} from '#/trade/warehouse/basketReturn/basketReturn';
import { speakChinese } from '#test/wire';

beforeAll(speakChinese);

const box = {
  containerNum: 1,
  containerCode: 'K1',
  containerName: '蓝色大筐',
  containerGroupNum: 1,
  containerGroupName: '塑料筐',
  containerPrice: 2.6,
  qty: 5,
};
const store = { branchNum: 11, branchName: '人民路店' };
const client = { branchNum: 2, wmsClientNum: 7011 };
const draft: ReturnDraft = { ...basketReturnSlice.initialState, branch: store };

test.each([
  [3, 2, true, undefined],
  [3, 3, true, '不允许超过在库数量！'],
  [3, 3, false, undefined],
  [1.5, 0, true, '请填写正整数！'],
  [0, -1, false, '请填写正整数！'],
  [undefined, undefined, true, undefined],
])('%s returned and %s lost of 5, bound to the stock: %s', (returnQty, lossQty, staysInStock, objection) =>
  expect(objectionTo({ ...box, returnQty, lossQty }, { staysInStock })).toBe(objection),
);

test('money is added up exactly, whatever the lines are worth', () => {
  const lines = [
    { price: 2.6, returned: 1, lost: undefined },
    { price: 2.6, returned: 1, lost: 3 },
  ];
  expect(basketTotals(lines)).toEqual({ returned: { quantity: 2, money: 5.2 }, lost: { quantity: 3, money: 7.8 } });
  expect(depositOf(undefined, 3)).toBe(0);
});

test('what was entered is laid over the stock as it is now', () => {
  const before = withBasketStock(draft, store, { client, baskets: [box], rules: { needsDriver: true } });
  const counted = { ...before, baskets: before.baskets.map((line) => ({ ...line, returnQty: 4 })) };
  const added = withContainer(counted, { ...box, containerNum: 2, containerPrice: undefined })!;
  expect(added.baskets[1]).toMatchObject({ containerNum: 2, containerPrice: 0 });
  expect(withContainer(added, { ...box, containerNum: 2 })).toBeUndefined();

  // The old rules are kept when the new ones can't be read. Containers without counts are removed.
  const after = withBasketStock(added, store, { client, baskets: [{ ...box, qty: 9 }] });
  expect(after).toMatchObject({ rules: { needsDriver: true }, baskets: [{ qty: 9, returnQty: 4 }] });
  // Counted containers stay in the list when they are no longer in stock.
  expect(withBasketStock(after, store, { client, baskets: [] }).baskets).toMatchObject([
    { containerNum: 1, returnQty: 4 },
  ]);
});

test('counts are asked for before the store', () => {
  const nowhere = { ...draft, branch: { branchNum: 0, branchName: '' } };
  expect(missingInReturn(nowhere)).toBe('请填写还筐数量和报损数量');
  const lost = { ...nowhere, baskets: [{ ...box, _id: '1', lossQty: 2 }] };
  expect(missingInReturn(lost)).toBe('请选择申请门店');
  expect(missingInReturn({ ...lost, branch: store })).toBeUndefined();
});
