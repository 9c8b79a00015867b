import { HeaderOperators } from '#/components/header/HeaderOperators';
import { WhenOpen } from '#/documents/openDocument';
import { showDone } from '#/documents/resultPage';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { useSharePdf } from '#/documents/useSharePdf';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { salePdf } from '#/trade/wholesale/documentPdf';
import { PRINTED_SALE, usePrintDocument } from '#/trade/wholesale/PrintDocument';
import { mayEditSale, mayPrintSale, SALE_PRICE, type Sale, useSaleOrder } from '#/trade/wholesale/sale/sale';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { deleteSaleOrder } from '#/trade/wholesale/sale/saleService';

/** The actions of an opened sale. */
export const SaleActions = () => <WhenOpen slice={wholesaleOutSlice}>{(sale) => <Actions sale={sale} />}</WhenOpen>;

/** Shows the actions by the state of the sale and the user's rights. */
function Actions({ sale }: { sale: Sale }) {
  const order = useSaleOrder(sale);
  const setting = useSession((state) => state.setting);
  const print = usePrintDocument(PRINTED_SALE);
  const share = useSharePdf(() => salePdf(order.branchNum, order.orderFid));
  const entryOf = useMenuSteps(sale);
  const remove = removal($t({ defaultMessage: '请确认是否删除当前销售单?' }), {
    isOffered: (now: typeof order) => mayEditSale(now),
    act: (now) => deleteSaleOrder({ wholesaleOrderFid: now.orderFid }),
    after: () => showDone('whs/wholesale-out-orders/orders', { title: $t({ defaultMessage: '删除成功' }) }),
  });
  const actions = [
    mayEditSale(order) && {
      title: $t({ defaultMessage: '继续添加' }),
      onPress: () => navigate('whs/wholesale-out-orders/goods', { doc: sale.key }),
    },
    entryOf(remove, order),
    mayPrintSale(order, setting) && { title: $t({ defaultMessage: '打印' }), onPress: () => print(order) },
    may(SALE_PRICE) && share,
  ];
  return <HeaderOperators collapsed actions={actions} />;
}
