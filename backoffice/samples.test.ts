import { isValidElement, type ReactNode } from 'react';
import * as asking from '#/components/overlay/ask';
import { type Opening, openDocument } from '#/documents/openDocument';
import { saveDocument } from '#/documents/saveDocument';
import type { SavedKind } from '#/documents/savedKind';
import { stockTakingSlice } from '#/trade/stock/count/stockTaking';
import { amountOffer } from '#/trade/till/promotion/amountOffer';
import type { Promotion } from '#/trade/till/promotion/promotion';
import type { PromotionKind } from '#/trade/till/promotion/promotionKind';
import { quantityOffer } from '#/trade/till/promotion/quantityOffer';
import { saveRecord } from '#backoffice/areas/goodsArchive';
import { createBackOffice } from '#backoffice/backOffice';
import type { Fields } from '#backoffice/documents';
import { transferPolicies } from '#backoffice/seed/tradeFields';
import type { World } from '#backoffice/world';
import { arriveAt, press } from '#test/hands';
import { type PendingKind, pendingKinds, type Row } from '#test/pendingKinds';
import { renderApp } from '#test/renderApp';
import { openBackOffice, signInAs } from '#test/tradeOffice';

afterEach(() => jest.restoreAllMocks());

/** Returns all that a question says, also in its tables. */
const textOf = (node: unknown): string => {
  if (Array.isArray(node)) return node.map(textOf).join(' ');
  if (isValidElement(node)) return textOf(Object.values(node.props as object));
  return typeof node === 'string' || typeof node === 'number' ? String(node) : '';
};

/** What is only said with the audit, not before. */
const TYPED: Record<string, object> = { 生产入库单: { orderDate: '2026-12-24 08:00:00' } };
/** Clients only submit their orders, and the centre audits them. */
const { '订单 (客户)': _, ...others } = pendingKinds;
const offer = <Order extends Promotion>(kind: PromotionKind<Order>, documents: string): PendingKind => ({
  kind: kind.saved,
  opening: ({ orderFid }: Row) => kind.opening(orderFid),
  documents,
});
const audited = {
  ...others,
  超量特价: offer(quantityOffer, 'quantityOffer'),
  超额折扣: offer(amountOffer, 'amountOffer'),
};

test.each(Object.entries(audited))(
  '%s: each sample that waits can be audited at once, and nothing about it is unusual',
  async (name, { kind, opening, documents: of, state = 1 }) => {
    const office = openBackOffice();
    // As `npm start` shows them.
    office.world.endsToday = true;
    signInAs(office, '陈晨', {}, [stockTakingSlice]);
    const asked: string[] = [];
    const ask = async (content: ReactNode) => {
      asked.push(textOf(content));
      return true;
    };
    jest.spyOn(asking, 'confirm').mockImplementation(ask);
    const talk = { say: jest.fn(), saveAgain: ask, dropChanges: ask, replace: ask };
    const documents = office.world.documents(of);
    const waiting = documents.find({ limit: 1000 }).filter(({ orderState }) => orderState === state);
    expect(waiting).not.toHaveLength(0);
    for (const row of waiting) {
      const document = await openDocument(opening(row as never) as Opening<Fields>);
      const { order } = document.get();
      if (TYPED[name]) document.set({ ...document.get(), order: { ...order, ...TYPED[name] } });
      await saveDocument(kind as SavedKind<Fields, unknown>, document, { audit: true }, talk);
      expect(talk.say).not.toHaveBeenCalled();
      expect(documents.read(row.orderFid).orderState).not.toBe(state);
    }
    expect(asked.join()).not.toMatch(/超过|低于|不足|单价为0/);
  },
);

test('everyone who sells a product on earns something on it, also on kits and by special prices', () => {
  const { goods } = createBackOffice().world;
  const odd = goods.filter((item) => {
    const { itemCostPrice, itemPurchasePrice, itemTransferPrice, itemWholesalePrice, itemRegularPrice } = item;
    const special = [...transferPolicies([item]).map(({ itemPolicyPrice }) => itemPolicyPrice), item.policyPrice];
    const prices = [itemCostPrice, itemPurchasePrice, itemTransferPrice, itemWholesalePrice, itemRegularPrice];
    const isRising = prices.every((price, i) => !i || price! >= prices[i - 1]!);
    return !isRising || special.some((price) => price! < itemCostPrice!);
  });
  expect(odd.map(({ itemName }) => itemName)).toEqual([]);
});

test('samples have the same goods, whatever users have changed before they open the list', () => {
  const [untouched, changed] = [createBackOffice().world, createBackOffice().world];
  saveRecord({ itemName: '新品', itemCategoryCode: '0101' }, changed);
  for (const item of changed.goods) item.itemName = `优选${item.itemName}`;
  changed.stock.clear();
  const goodsIn = (world: World, name: string) => {
    const documents = world.documents(name);
    return documents
      .find({ limit: 1000 })
      .map(({ orderFid }) => [orderFid, documents.read(orderFid).details.map(({ itemNum }: Fields) => itemNum)]);
  };
  for (const { documents } of Object.values(audited))
    expect([documents, goodsIn(changed, documents)]).toEqual([documents, goodsIn(untouched, documents)]);
});

test.each([
  ['purchase', 'branchNum', 2, 'vio/purchase-receive/list', 'vio/purchase-receive/order'],
  ['receive', 'branchNum', 11, 'vio/return-order/orders', 'vio/return-order/select-order'],
  ['delivery', 'receiveBranchNum', 11, 'vio/supplier-delivery/orders', 'vio/supplier-delivery/order-received'],
  ['transferOut', 'branchNum', 12, 'vio/transfer-confirm/orders', 'vio/transfer-confirm/order'],
  ['wholesale', 'branchNum', 2, 'whs/wholesale-out/orders', 'whs/wholesale-out/order'],
  ['afterSales', 'branchNum', 2, 'whs/wholesale-inner/orders', 'whs/wholesale-inner/order'],
])('what follows from an audited sample can begin: %s', async (name, place, branchNum, list, next) => {
  const backOffice = createBackOffice();
  const documents = backOffice.world.documents(name);
  const { orderFid } = documents.find({ orderState: 1, limit: 1000 }).find((each) => each[place] === branchNum)!;
  documents.audit(orderFid, '陈晨');
  await renderApp(list, { backOffice, user: { branchNum, branchRdc: branchNum === 2 } });
  await press(new RegExp(orderFid));
  await arriveAt(next);
});
