import dayjs from 'dayjs';
import { isSameRecord } from '#/components/list/sameRecord';
import { inOrder } from '#/documents/attempt';
import type { SavedKind } from '#/documents/saveDocument';
import { asksFirst } from '#/documents/useDocumentSubmit';
import { $t } from '#/services/text/intl';
import { type PriceOrderState, zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import {
  chosenKinds,
  type MallPriceOrder,
  mayShelve,
  missingIn,
  type PriceOrderBody,
  type ProductVariantBranchOrderDetail,
  priceOrderBody,
} from '#/trade/mall/priceOrder/priceOrder';
import { getPriceDetail, getProductPrice, productDetailSave } from '#/trade/mall/priceOrder/priceOrderService';
import { confirmNewStock, confirmStockSync } from '#/trade/mall/stockSync';

/** Says which line has to be looked at again, and why. */
function gapIn(order: MallPriceOrder): string | undefined {
  for (const line of order.details) {
    const [missing] = missingIn(order, line);
    const said = { name: line.product_name, title: missing?.title ?? '' };
    if (missing) return $t({ defaultMessage: '请填写“{name}”的{title}' }, said);
  }
  return undefined;
}

const idsOf = ({ branches }: MallPriceOrder): number[] => branches.map(({ value }) => value);

/** What every shop will have. A total stock isn't set by orders. */
const stockIn = (order: MallPriceOrder) =>
  priceOrderBody(order).details.flatMap(({ product_id, variant_id, variant_inventory, inventory_amount: amount }) =>
    amount === undefined || variant_inventory ? [] : [{ product_id, variant_id, amount }],
  );

type Told = Pick<PriceOrderBody, 'type' | 'effective_type' | 'effective_time' | 'scopes'> & {
  details: readonly ProductVariantBranchOrderDetail[];
};
/** What tells an order from a similar one that a colleague has made at the same moment. */
const contentsOf = ({ details, ...order }: Told, branches: readonly number[]) => {
  const { type, effective_type, effective_time, scopes } = order;
  const kinds = chosenKinds(order);
  return {
    ...{ type, effective_type, scopes: [...scopes].sort(), branches: [...branches].sort() },
    // Others take effect when they arrive.
    time: effective_type === 'DELAY' && dayjs(effective_time).valueOf(),
    details: details.map((line) => [
      line.variant_id,
      ...kinds.map(({ field }) => (field ? line[field] : line.inventory_amount) ?? null),
    ]),
  };
};

/** How the unfinished order is saved. A saved one can't be changed. */
export const priceOrderKind: SavedKind<PriceOrderState, void> = {
  attempt: inOrder('attempt'),
  savesOnce: true,
  checks: [
    ({ order }) => order.branches.length > 0 || $t({ defaultMessage: '请选择应用门店' }),
    // Rights may have gone since the order was begun.
    ({ order }) =>
      (order.type === 'OFF_SALE' ? mayShelve() : chosenKinds(order).length > 0) ||
      $t({ defaultMessage: '请选择调整内容' }),
    ({ order }) => gapIn(order),
    // It would take effect at once.
    ({ order }) =>
      order.effective_type === 'IMMEDIATE' ||
      dayjs(order.effective_time).isAfter(dayjs()) ||
      $t({ defaultMessage: '生效时间已过，请重新选择' }),
    asksFirst(() => $t({ defaultMessage: '调价单' })),
    ({ order }) => confirmNewStock(stockIn(order), idsOf(order)),
    ({ order }) => confirmStockSync(stockIn(order), idsOf(order), { counts: true }),
  ],
  send: ({ order }) => productDetailSave(priceOrderBody(order)),
  find: async ({ order }) => {
    const { branches, details } = priceOrderBody(order);
    const day = 'YYYY-MM-DD HH:mm:ss';
    const found = await getProductPrice({
      ...{ page_number: 1, page_size: 100, branch_ids: branches },
      variant_ids: details.map(({ variant_id }) => variant_id),
      created_at: [dayjs().subtract(1, 'day').format(day), dayjs().add(1, 'day').format(day)],
    });
    return found.map(({ id }) => id);
  },
  holds: async (id, { order }) => {
    const stored = await getPriceDetail(id);
    const sent = priceOrderBody(order);
    return isSameRecord(
      contentsOf(
        stored,
        stored.branches.map((branch) => branch.id),
      ),
      contentsOf(sent, sent.branches),
    );
  },
  cleared: (state) => ({ ...state, order: zorvaneProductPriceSlice.initialState.order }),
};
