import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { draftOf } from '#/documents/documentStore';
import { mayReplace, workIn } from '#/documents/unfinished';
import { useOpenDocument } from '#/documents/useOpenDocument';
import { readStorehouses, type StorehouseRecord } from '#/services/branch/branches';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { resumeSale } from '#/trade/wholesale/sale/resumeSale';
import { isSalePending } from '#/trade/wholesale/sale/sale';
import { type SaleState, wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { goodsToSell } from '#/trade/wholesale/sale/saleKind';
import { isDelivered, saleOfBooking, withOrderedSince } from '#/trade/wholesale/sale/saleOfBooking';
import type { ListedWholesaleOrder } from '#/trade/wholesale/wholesaleOrders';
import { getWholesaleOrder } from '#/trade/wholesale/wholesaleService';

/**
 * Returns the function that finds the user's usual storehouse for wholesale. It is read once, with the first sold
 * order.
 */
function findPreferredStorehouse(): () => Promise<StorehouseRecord | undefined> {
  let found: Promise<StorehouseRecord | undefined> | undefined;
  return () => {
    const { preferences, user } = getSession();
    const preferred = preferences.storehouse.wholesale;
    if (!preferred) return Promise.resolve(undefined);
    found ??= readStorehouses(user.branchNum).then(
      (storehouses) => storehouses.find(({ storehouseNum }) => storehouseNum === preferred),
      (error) => {
        found = undefined;
        throw error;
      },
    );
    return found;
  };
}

/** Returns a sale with the rest of a wholesale order. */
async function makeSale(orderFid: string, findStorehouse: ReturnType<typeof findPreferredStorehouse>) {
  const [booking, storehouse] = await Promise.all([
    getWholesaleOrder(orderFid, { queryFilter: true }),
    findStorehouse(),
  ]);
  const goods = await goodsToSell(booking, { filterType: '批发销售' });
  const { preferences, user } = getSession();
  return saleOfBooking(booking, { goods, storehouse, userName: user.userName, scans: preferences.enableScanMode });
}

/** Replaces the unfinished sale. A sale of the same order is continued if it has changes. */
async function begin(made: SaleState): Promise<void> {
  const draft = draftOf(wholesaleOutSlice);
  const isBegun = workIn(wholesaleOutSlice, draft.get())?.about === made.order.wholesaleBookFid;
  // Another user may have sold the rest since the list was read.
  if (!isSalePending(made.order) || made.order.details.length === 0) {
    Modal.error($t({ defaultMessage: '当前商品明细已经全部生成批发销售单，请前往批发销售单查看' }));
  } else if (isBegun || (await mayReplace({ slice: wholesaleOutSlice }))) {
    draft.set(isBegun ? withOrderedSince(draft.get(), made) : made);
    resumeSale(made.order);
  }
}

/**
 * Returns the function that sells the rest of an order. A delivered one is only shown, without changing the unfinished
 * sale.
 */
export function useSellBooking(): (booking: ListedWholesaleOrder) => void {
  const [findStorehouse] = useState(findPreferredStorehouse);
  const { run: sell } = useRequest((orderFid: string) => makeSale(orderFid, findStorehouse), {
    onSuccess: (made) => void begin(made),
  });
  const show = useOpenDocument({
    opening: ({ orderFid }: ListedWholesaleOrder) => ({
      slice: wholesaleOutSlice,
      key: orderFid,
      read: () => makeSale(orderFid, findStorehouse),
      isEditable: () => false,
    }),
    show: ({ key }) => navigate('whs/wholesale-out/order', { doc: key }),
  });
  return (booking) => {
    if (getSession().setting.wholesaleBookEnablePayConfirm && !booking.wholesaleBookEnablePayConfirm) {
      return Modal.error($t({ defaultMessage: '批发订单还未付款不允许生成批发销售单' }));
    }
    if (isDelivered(booking)) show(booking);
    else void sell(booking.orderFid);
  };
}
