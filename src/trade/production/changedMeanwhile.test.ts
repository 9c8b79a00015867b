import type { DocumentStore } from '#/documents/documentStore';
import { type Opening, openDocument, renewOpened } from '#/documents/openDocument';
import { FollowError, saveDocument } from '#/documents/saveDocument';
import type { SavedKind } from '#/documents/savedKind';
import { assemblyKind, assemblyOpening } from '#/trade/production/assembly/assembleSplitDocument';
import { billKind, billOpening } from '#/trade/production/materialBill/billDocument';
import { processKind, processOpening } from '#/trade/production/receipt/processDocument';
import { productionReceiptKind, productionReceiptOpening } from '#/trade/production/receipt/productionReceipt';
import { openBackOffice } from '#test/tradeOffice';

interface Case<State, Reply = unknown> {
  kind: SavedKind<State, Reply>;
  opening: (row: { orderFid: string }) => Opening<State>;
  type: (state: State, memo: string) => State;
}
const one = <State, Reply>(declared: Case<State, Reply>): Case<never> => declared as never;

const kinds: Record<string, Case<never>> = {
  assembleSplit: one({
    kind: assemblyKind,
    opening: assemblyOpening,
    type: (state, orderMemo) => ({ ...state, orders: state.orders.map((order) => ({ ...order, orderMemo })) }),
  }),
  branchProcess: one({
    kind: processKind,
    opening: processOpening,
    type: ({ order }, memo) => ({ order: { ...order, memo } }),
  }),
  productionReceipt: one({
    kind: productionReceiptKind,
    opening: productionReceiptOpening,
    type: ({ order }, memo) => ({ order: { ...order, memo } }),
  }),
  materialBill: one({
    kind: billKind,
    opening: billOpening,
    type: ({ order }, orderMemo) => ({ order: { ...order, orderMemo } }),
  }),
};

test.each(Object.keys(kinds))(
  'a %s that a colleague has changed since is seen before it is overwritten',
  async (name) => {
    const { kind, opening, type } = kinds[name]!;
    const { world } = openBackOffice();
    const documents = world.documents(name);
    const { orderFid } = documents.find({ orderState: '制单' })[0]!;
    const document: DocumentStore<never> = await openDocument(opening({ orderFid }));
    const talk = { say: jest.fn(), saveAgain: async () => false, dropChanges: async () => false };
    // The checks before it ask the user.
    const press = () => saveDocument({ ...kind, checks: kind.checks.slice(-1) }, document, { audit: true }, talk);

    const theirs = documents.read(orderFid).details.slice(0, 1);
    documents.note(orderFid, { details: [{ ...theirs[0], itemMemo: '同事', posItemMaterialAmount: 9 }] });
    document.set(type(document.get(), '我的'));
    await expect(press()).rejects.toThrow('单据已被他人修改');
    expect(documents.read(orderFid)).toMatchObject({ orderState: 1, details: [{ itemMemo: '同事' }] });

    await renewOpened(document);
    await press();
    expect(documents.read(orderFid).orderState).not.toBe(1);
    expect(JSON.stringify(document.get())).toContain('我的');
  },
);

test('a document that was saved without its pictures can be changed and saved again', async () => {
  const { kind, opening, type } = kinds.materialBill!;
  const { world } = openBackOffice();
  const documents = world.documents('materialBill');
  const { orderFid } = documents.find({ orderState: '制单' })[1]!;
  const document: DocumentStore<never> = await openDocument(opening({ orderFid }));
  const talk = { say: jest.fn(), saveAgain: async () => false, dropChanges: async () => false };
  const stores = [false, true];
  const pictured = { ...kind, checks: kind.checks.slice(-1), follow: async () => stores.shift() };
  document.set(type(document.get(), '一'));
  await expect(saveDocument(pictured, document, { audit: false }, talk)).rejects.toThrow(FollowError);
  document.set(type(document.get(), '二'));
  await saveDocument(pictured, document, { audit: false }, talk);
  expect(documents.read(orderFid)).toMatchObject({ orderMemo: '二' });
});
