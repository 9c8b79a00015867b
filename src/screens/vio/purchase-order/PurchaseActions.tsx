import { HeaderOperators } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { draftOf } from '#/documents/documentStore';
import { showDone } from '#/documents/resultPage';
import type { Step } from '#/documents/steps';
import { mayReplace } from '#/documents/unfinished';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { useSharePdf } from '#/documents/useSharePdf';
import { getPlace, navigate, reset } from '#/services/navigation/rootNavigation';
import { getReportId } from '#/services/partners/partners';
import { may } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import {
  copyOfPurchase,
  PURCHASE_MAKE,
  PURCHASE_PRICE,
  type Purchase,
  usePurchaseOrder,
} from '#/trade/purchase/order/purchaseDocument';
import { type PurchaseOrder, purchaseOrderSlice } from '#/trade/purchase/order/purchaseOrder';
import {
  cancelPurchaseOrder,
  deletePurchaseOrder,
  PURCHASE_MAKING,
  PURCHASE_VOIDED,
  sharePurchaseOrderPrint,
} from '#/trade/purchase/order/purchaseService';

/** Returns the address of the order as a PDF, in the form that the branch has chosen. */
async function printed({ branchNum, orderFid }: PurchaseOrder): Promise<string | undefined> {
  const report_id = await getReportId(branchNum, '采购单报表');
  return sharePurchaseOrderPrint({ order_fids: [orderFid], show_price: true, report_id });
}

/** Opens the new order with the copied goods. The back button of the order leads to its goods. */
function openCopy(): void {
  const [home] = getPlace()?.routes ?? [];
  const routes = [{ name: 'vio/purchase-order/goods' }, { name: 'vio/purchase-order/order' }];
  reset({ index: home ? 2 : 1, routes: home ? [home, ...routes] : routes });
}

/** The actions of a saved order, by its state and the user's rights. */
export function PurchaseActions({ purchase }: { purchase: Purchase }) {
  const order = usePurchaseOrder(purchase);
  const isPending = order.orderState === PURCHASE_MAKING;

  const entryOf = useMenuSteps(purchase);
  const remove = removal($t({ defaultMessage: '请确认是否删除当前采购订单?' }), {
    isOffered: (now: PurchaseOrder) => now.orderState === PURCHASE_MAKING && may('采购订单删除'),
    act: (now) => deletePurchaseOrder(now.orderFid),
    after: () => showDone('vio/purchase-order/orders', { title: $t({ defaultMessage: '提交成功' }) }),
  });
  const cancel: Step<PurchaseOrder> = {
    text: $t({ defaultMessage: '作废' }),
    isOffered: (now) => ![PURCHASE_MAKING, PURCHASE_VOIDED].includes(now.orderState) && may('采购订单作废'),
    checks: [() => confirm($t({ defaultMessage: '请确认是否作废单据?' }))],
    act: (now) => cancelPurchaseOrder(now.orderFid),
    after: () => showDone('vio/purchase-order/orders', { title: $t({ defaultMessage: '作废成功' }) }),
  };
  const { run: copy } = useRequest(copyOfPurchase, {
    onSuccess: (state) => {
      draftOf(purchaseOrderSlice).set(state);
      openCopy();
    },
  });
  const share = useSharePdf(() => printed(order));

  const askAndCopy = async () => {
    const otherwise = () => confirm($t({ defaultMessage: '请确认是否添加至购物车?' }));
    if (await mayReplace({ slice: purchaseOrderSlice }, { otherwise })) void copy(order);
  };

  const actions = [
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    isPending &&
      may(PURCHASE_MAKE) && {
        title: $t({ defaultMessage: '添加商品' }),
        onPress: () => navigate('vio/purchase-order/goods', { doc: purchase.key }),
      },
    entryOf(remove, order),
    may(PURCHASE_MAKE) && { title: $t({ defaultMessage: '复制' }), onPress: askAndCopy },
    !isPending && may(PURCHASE_PRICE) && share,
    entryOf(cancel, order),
  ];
  return <HeaderOperators collapsed actions={actions} />;
}
