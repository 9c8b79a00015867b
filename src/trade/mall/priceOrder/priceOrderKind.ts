import dayjs from 'dayjs';
import { confirm } from '#/components/overlay/ask';
import { alike, holdsSent } from '#/documents/alike';
import { type Booked, confirmKnowing } from '#/documents/auditQuestion';
import type { DocumentCheck, SavedKind } from '#/documents/savedKind';
import { actionName } from '#/documents/useDocumentSubmit';
import { daysAround } from '#/services/dates/daysAround';
import { serverNow } from '#/services/http/serverClock';
import { $t } from '#/services/text/intl';
import { type PriceOrderState, zorvaneProductPriceSlice } from '#/trade/mall/mallDrafts';
import {
  chosenKinds,
  forSeveralShops,
  type MallPriceOrder,
  mayShelve,
  missingIn,
  type PriceOrderBody,
  priceOrderBody,
} from '#/trade/mall/priceOrder/priceOrder';
import { getPriceDetail, getProductPrice, productDetailSave } from '#/trade/mall/priceOrder/priceOrderService';
import { withPricesOfToday } from '#/trade/mall/priceOrder/pricesOfToday';
import { confirmNewStock, confirmStockSync } from '#/trade/mall/stockSync';
import { variantName } from '#/trade/mall/variantName';
import { newPrices } from '#/trade/till/newPrices';

/** Names the first line with a missing value. */
function gapIn(order: MallPriceOrder): string | undefined {
  for (const line of order.details) {
    const [missing] = missingIn(order, order.branches.length > 1 ? forSeveralShops(line) : line);
    const said = { name: variantName(line.product_name, line.variant), title: missing?.title ?? '' };
    if (missing) return $t({ defaultMessage: '请填写“{name}”的{title}' }, said);
  }
  return undefined;
}

const idsOf = ({ branches }: MallPriceOrder): number[] => branches.map(({ value }) => value);

/** The stock that every shop gets. Orders don't set a stock that all shops share. */
const stockIn = (order: MallPriceOrder) =>
  priceOrderBody(order).details.flatMap(({ product_id, variant_id, variant_inventory, inventory_amount: amount }) =>
    amount === undefined || variant_inventory ? [] : [{ product_id, variant_id, amount }],
  );

/** The time at which an order takes effect; undefined for one that does so at once. */
const startOf = ({ effective_type, effective_time }: Pick<PriceOrderBody, 'effective_type' | 'effective_time'>) =>
  effective_type === 'DELAY' ? dayjs(effective_time).valueOf() : undefined;

/** Facts and warnings for the question before a save: the new prices, and when buyers see them. */
function effectOf(order: MallPriceOrder): Booked {
  const { warnings, facts } = newPrices(
    order.details.flatMap((line) =>
      chosenKinds(order).flatMap(({ field }) => {
        const price = field && line.typed.includes(field) ? line[field] : undefined;
        const before = (field && order.branches.length === 1 && line[`old_${field}`]) || undefined;
        return typeof price === 'number'
          ? [{ itemNum: line.variant_id, itemName: variantName(line.product_name, line.variant), before, price }]
          : [];
      }),
    ),
  );
  const isToday = order.effective_type === 'IMMEDIATE';
  return {
    warnings: [isToday && $t({ defaultMessage: '保存后立即生效' }), ...warnings],
    facts: [
      !isToday && [$t({ defaultMessage: '生效时间：' }), order.effective_time],
      [$t({ defaultMessage: '应用门店：' }), $t({ defaultMessage: '{count}家门店' }, { count: order.branches.length })],
      ...facts,
    ],
  };
}

/** Asks about an order whose time has passed, as it would take effect at once. */
const beginsLater: DocumentCheck<PriceOrderState> = async (state) => {
  const { order } = state;
  if (order.effective_type === 'IMMEDIATE' || dayjs(order.effective_time).isAfter(serverNow())) return true;
  const isWanted = await confirm($t({ defaultMessage: '生效时间已过，请重新选择' }), {
    ok: $t({ defaultMessage: '立即生效' }),
  });
  return isWanted && { doc: { ...state, order: { ...order, effective_type: 'IMMEDIATE' } }, next: 'again' };
};

/** Saves the unfinished order. A saved one can't be changed. */
export const priceOrderKind: SavedKind<PriceOrderState, void> = {
  savesOnce: true,
  checks: [
    ({ order }) => order.branches.length > 0 || $t({ defaultMessage: '请选择应用门店' }),
    // The user may have lost rights since the order was begun.
    ({ order }) =>
      (order.type === 'OFF_SALE' ? mayShelve() : chosenKinds(order).length > 0) ||
      $t({ defaultMessage: '请选择调整内容' }),
    withPricesOfToday,
    ({ order }) => gapIn(order),
    beginsLater,
    ({ order }) => {
      const action = actionName($t({ defaultMessage: '调价单' }), false);
      const question = $t({ defaultMessage: '请确认是否{action}?' }, { action });
      return confirmKnowing(question, effectOf(order), { title: action });
    },
    ({ order }) => confirmNewStock(stockIn(order), idsOf(order)),
    ({ order }) => confirmStockSync(stockIn(order), idsOf(order), { counts: true }),
  ],
  send: ({ order }) => productDetailSave(priceOrderBody(order)),
  find: async ({ order }, at) => {
    const sent = priceOrderBody(order);
    const [before, after] = daysAround(at).map((day) => day.format('YYYY-MM-DD HH:mm:ss'));
    const found = await getProductPrice({
      page_number: 1,
      page_size: 100,
      branch_ids: sent.branches,
      variant_ids: sent.details.map(({ variant_id }) => variant_id),
      created_at: [before!, after!],
    });
    return alike(found, 'id', async ({ id }) => {
      const stored = await getPriceDetail(id);
      const branches = stored.branches.map((branch) => branch.id);
      const asked = { ...sent, effective_time: startOf(sent) };
      return holdsSent({ ...stored, branches, effective_time: startOf(stored) }, asked);
    });
  },
  cleared: (state) => ({ ...state, order: zorvaneProductPriceSlice.initialState.order }),
};
