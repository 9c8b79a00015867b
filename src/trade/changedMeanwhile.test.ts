import { hasUnsavedChanges, markStored, type Opening, openDocument, renewOpened } from '#/documents/openDocument';
import { sendsLines } from '#/documents/passChecks';
import { FollowError, saveDocument } from '#/documents/saveDocument';
import type { SavedKind } from '#/documents/savedKind';
import { RequestError } from '#/services/http/reply';
import { delay } from '#/services/platform/delay';
import { billKind } from '#/trade/production/materialBill/billDocument';
import { type Cart, cartSlice } from '#/trade/requisition/cart';
import type { Fields } from '#backoffice/documents';
import { later } from '#test/later';
import { type PendingKind, pendingKinds, type Row } from '#test/pendingKinds';
import { openBackOffice, signInAs } from '#test/tradeOffice';

const isLines = (value: unknown): value is Fields[] =>
  Array.isArray(value) && value.some((each) => each?.itemNum || each?.itemWorkNum);

/** The document with something typed into its last line, header or record. */
function typed(state: Fields, mine: object, isHead = false): Fields {
  const { order, orders, record } = state;
  if (record) return { ...state, record: { ...record, ...mine } };
  if (order) return { ...state, order: isHead ? { ...order, ...mine } : typed(order, mine) };
  if (orders) return { ...state, orders: orders.map((each: Fields) => typed(each, mine)) };
  const [name, lines] = Object.entries(state).find(([, value]) => isLines(value))!;
  return {
    ...state,
    [name]: lines.map((line: Fields, at: number) => (at < lines.length - 1 ? line : { ...line, ...mine })),
  };
}

/** Other values for the same fields: one less, a day earlier, or another text. */
const others = (fields: Fields): Fields =>
  Object.fromEntries(
    Object.entries(fields).map(([name, value]) => [
      name,
      typeof value === 'number' ? value - 1 : value.replace(/-20|我的/, '-19'),
    ]),
  );

/** The document with three of everything. */
const counted = (state: Fields): Fields =>
  JSON.parse(JSON.stringify(state), (_, value) =>
    value?.itemUseQty ? { ...value, itemUseQty: 3, itemQty: 3 * (value.itemUseRate || 1) } : value,
  );

const talk = {
  say: jest.fn(),
  saveAgain: async () => false,
  dropChanges: async () => false,
  replace: async () => false,
};

/** A document that is open stays so, under its key. */
let opened = 0;
/** Opens a pending document of a kind. Its other checks are left out: they have tests of their own. */
async function open({ kind, opening, documents: name, fills, state = 1 }: PendingKind) {
  const office = openBackOffice();
  // Only centres work on deliveries that nobody has audited.
  signInAs(office, '陈晨', { branchNum: 2, branchRdc: true });
  const { world } = office;
  const documents = world.documents(name);
  const pending = documents.find({ limit: 1000 }).filter((each) => each.orderState === state);
  const found = pending.find(({ orderFid }) => documents.read(orderFid).details?.length > 1) ?? pending[0]!;
  opened += 1;
  const document = await openDocument({ ...(opening(found as never) as Opening<Fields>), key: String(opened) });
  let lose: ((carryOut: () => Promise<unknown>) => unknown) | undefined;
  const { send } = kind as SavedKind<Fields, unknown>;
  const saved: SavedKind<Fields, unknown> = {
    ...(kind as SavedKind<Fields, unknown>),
    checks: fills ? [fills as never] : [],
    async send(...sent) {
      const carryOut = () => send(...sent);
      if (!lose) return carryOut();
      const losing = lose(carryOut);
      lose = undefined;
      await losing;
      throw new RequestError('网络连接异常');
    },
  };
  const press = (audit = true) => saveDocument(saved, document, { audit }, talk);
  return {
    world,
    faults: office.faults,
    documents,
    document,
    press,
    /** The next save gets no reply. It is carried out at once unless given otherwise. */
    loseReply(how: typeof lose = (carryOut) => carryOut()) {
      lose = how;
    },
    stored: () => documents.read(found.orderFid),
    note: (fields: object) => documents.note(found.orderFid, fields),
  };
}

describe.each(Object.entries(pendingKinds))('%s', (_, declared) => {
  const { mine = { itemMemo: '我的' }, theirs = { itemMemo: '同事' }, isHead, state = 1, end = 'audited' } = declared;

  test('what a colleague has changed since is seen before an audit, which keeps the changes of both', async () => {
    const { world, faults, document, press, stored, note } = await open(declared);
    const [first, ...others] = stored().details ?? [];
    note(first ? { details: [{ ...first, ...theirs }, ...others] } : theirs);
    document.set(typed(document.get(), mine, isHead));
    // Nothing is sent either while the document can't be read.
    faults.push({ times: 1, reply: { code: 1, msg: '系统繁忙' } });
    await expect(press()).rejects.toThrow();
    await expect(press()).rejects.toThrow('单据已在别处修改');
    expect(stored().orderState).toBe(state);

    await renewOpened(document);
    // Stock that moves is no change.
    for (const [key, quantity] of world.stock) world.stock.set(key, quantity * 2 + 1000);
    await press();
    expect(stored().orderState).not.toBe(state);
    for (const value of Object.values({ ...mine, ...theirs })) {
      expect(JSON.stringify(document.get())).toContain(String(value));
      expect(JSON.stringify(stored())).toContain(String(value));
    }
  });

  test('what a colleague has audited since stays as it is', async () => {
    const { document, press, stored, documents } = await open(declared);
    const { orderFid } = stored();
    documents.move(orderFid, ['making', 'audited'], end);
    const before = stored();
    document.set(typed(document.get(), mine, isHead));
    await expect(press()).rejects.not.toThrow('单据已在别处修改');
    expect(stored()).toEqual(before);
    // What can't be saved any more isn't shown as if it were.
    await renewOpened(document);
    expect(hasUnsavedChanges(document)).toBe(false);
  });

  test('a colleague’s audit is not taken for one’s own that never arrived', async () => {
    const { document, press, stored, documents, loseReply } = await open(declared);
    document.set(typed(document.get(), mine, isHead));
    loseReply(() => {});
    await expect(press()).rejects.toThrow('网络连接异常');
    documents.move(stored().orderFid, ['making', 'audited'], end);
    await expect(press()).rejects.toThrow('单据');
  });
});

test('who confirms a line of a saved return as it was has changed nothing, and a free one is a change', async () => {
  const { document } = await open(pendingKinds.采购退货单!);
  const opened = document.get();
  document.set(typed(opened, { confirmed: true }));
  expect(hasUnsavedChanges(document)).toBe(false);
  document.set(typed(opened, { confirmed: true, itemPresentUnit: '盒', itemPresentUseQty: 1, itemPresentQty: 1 }));
  expect(hasUnsavedChanges(document)).toBe(true);
});

test('plus and minus change nothing of a saved requisition', async () => {
  const { document } = await open(pendingKinds.要货单!);
  const [line] = (document.get() as Cart).details;
  const count = (by: number) => document.dispatch(cartSlice.actions.setItem({ ...line!, count: line!.count + by }));
  count(1);
  expect(hasUnsavedChanges(document)).toBe(true);
  count(0);
  expect(hasUnsavedChanges(document)).toBe(false);
});

/** Their audit is the only way to save them. */
const AUDITED_ONLY = ['售后批复', '生产入库单'];
const kept = Object.entries(pendingKinds).filter(([name]) => !AUDITED_ONLY.includes(name));
test.each(kept)(
  '%s: what was changed after a save without a reply is saved without a question',
  async (_, declared) => {
    const { mine = { itemMemo: '我的' }, isHead } = declared;
    const { document, press, stored, loseReply } = await open(declared);
    document.set(counted(typed(document.get(), others(mine), isHead)));
    loseReply();
    await expect(press(false)).rejects.toThrow('网络连接异常');
    document.set(typed(document.get(), mine, isHead));
    expect(await press(false)).toBeDefined();
    expect(JSON.stringify(stored())).toContain(String(Object.values(mine)[0]));
    // So is what is changed on the same screen after that.
    markStored(document);
    document.set(typed(document.get(), others(mine), isHead));
    expect(await press(false)).toBeDefined();
  },
);

test.each(['调出单', '调入单', '盘点单', '组合拆分'])(
  '%s: a save without a reply doesn’t hide what a colleague has added to it',
  async (name) => {
    const { document, press, stored, note, loseReply } = await open(pendingKinds[name]!);
    document.set(typed(document.get(), { itemMemo: '早' }));
    loseReply();
    await expect(press(false)).rejects.toThrow('网络连接异常');
    document.set(typed(document.get(), { itemMemo: '晚' }));
    const [first, ...rest] = stored().details;
    note({ details: [{ ...first, itemMemo: '同事' }, ...rest] });
    expect(await press(false)).toBeUndefined();
    expect(stored().details[0]).toMatchObject({ itemMemo: '同事' });
  },
);

test('a line that is left out as it orders nothing any more is no change of a colleague', async () => {
  const fills = sendsLines(({ itemUseQty }: { itemUseQty: number }) => itemUseQty > 0);
  const { document, press, loseReply } = await open({ ...pendingKinds.订货单!, fills });
  document.set(typed(document.get(), { itemUseQty: 0, itemQty: 0 }));
  loseReply();
  await expect(press(false)).rejects.toThrow('网络连接异常');
  document.set(typed(document.get(), { itemMemo: '我的' }));
  expect(await press(false)).toBeDefined();
});

test('a save that arrives late does not overwrite what was typed after it', async () => {
  const { document, press, stored, loseReply } = await open(pendingKinds.调出单!);
  let arrived: Promise<unknown> | undefined;
  loseReply((carryOut) => {
    arrived = delay(1000).then(carryOut);
  });
  document.set(typed(document.get(), { itemMemo: '早' }));
  await expect(press(false)).rejects.toThrow('网络连接异常');
  document.set(typed(document.get(), { itemMemo: '晚' }));
  await press(false);
  await arrived;
  expect(stored().details.at(-1)).toMatchObject({ itemMemo: '晚' });
});

test('a save that never left the device leaves nothing to wait for', async () => {
  const { document, press, stored, faults } = await open(pendingKinds.采购退货单!);
  faults.push({ drop: 'request' });
  document.set(typed(document.get(), { itemMemo: '早' }));
  await expect(press(false)).rejects.toThrow('网络连接异常');
  faults.splice(0);
  document.set(typed(document.get(), { itemMemo: '晚' }));
  // A question would be answered with "no".
  expect(await press(false)).toBeDefined();
  expect(stored().details.at(-1)).toMatchObject({ itemMemo: '晚' });
});

test.each([
  ['of changes', '我的'],
  ['of nothing', ''],
])('a save %s without a reply does not hide what a colleague has changed since', async (_, itemMemo) => {
  const { document, press, stored, note, loseReply } = await open(pendingKinds.收货单!);
  loseReply(() => {});
  if (itemMemo) document.set(typed(document.get(), { itemMemo }));
  await expect(press(false)).rejects.toThrow('网络连接异常');
  later();
  document.set(typed(document.get(), { itemMemo: '晚' }));
  const [first, ...rest] = stored().details;
  note({ details: [{ ...first, itemMemo: '同事' }, ...rest] });
  await expect(press(false)).rejects.toThrow('单据已在别处修改');
  expect(stored().details[0]).toMatchObject({ itemMemo: '同事' });
});

test('the orders that an advance receipt pays stay with their client', async () => {
  const { world, document, press, stored, note } = await open(pendingKinds.客户预收!);
  const { clientFid } = stored();
  const [{ orderFid }] = world.documents('wholesale').find({ orderState: 3 }) as [Row];
  note({ clientFid: 'C009', preSettlementClientName: '食堂' });
  const chosen = { wholesaleBooks: [{ wholesaleBookFid: orderFid }], preSettlementPaid: 7.77 };
  document.set(typed(document.get(), chosen));
  await expect(press()).rejects.toThrow('单据已在别处修改');
  await renewOpened(document);
  await press();
  expect(stored()).toMatchObject({ clientFid, ...chosen });
});

test('the supplier of a prepayment stays with the branch that it was chosen for', async () => {
  const { document, press, stored, note } = await open(pendingKinds.供应商预付!);
  const { branchNum } = stored();
  note({ branchNum: 21, branchName: '湖滨店', supplierNum: 0, preSettlementSupplierName: '' });
  document.set(typed(document.get(), { supplierNum: 103, preSettlementSupplierName: '福满食品' }));
  await expect(press()).rejects.toThrow('单据已在别处修改');
  await renewOpened(document);
  await press();
  expect(stored()).toMatchObject({ branchNum, supplierNum: 103 });
});

test('a document that was saved without its pictures can be changed and saved again', async () => {
  const { document, press, stored } = await open({
    ...pendingKinds.物料调整单!,
    kind: { ...billKind, follow: jest.fn(async () => true).mockResolvedValueOnce(false) },
  });
  document.set(typed(document.get(), { orderMemo: '一' }, true));
  await expect(press(false)).rejects.toThrow(FollowError);
  document.set(typed(document.get(), { orderMemo: '二' }, true));
  await press(false);
  expect(stored()).toMatchObject({ orderMemo: '二' });
});
