import { HeaderOperators } from '#/components/header/HeaderOperators';
import { WhenOpen } from '#/documents/openDocument';
import { showDone } from '#/documents/resultPage';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { useSharePdf } from '#/documents/useSharePdf';
import { navigate } from '#/services/navigation/rootNavigation';
import { may } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { returnPdf } from '#/trade/wholesale/documentPdf';
import { PRINTED_RETURN, PrintDocument, usePrintDocument } from '#/trade/wholesale/PrintDocument';
import {
  isWholesaleReturnPending,
  mayCountReturn,
  useWholesaleReturnOrder,
  WHOLESALE_RETURN_PRICE,
  type WholesaleReturn,
} from '#/trade/wholesale/return/returnDocument';
import { deleteWholesaleBackOrder } from '#/trade/wholesale/return/wholesaleBackService';
import { wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';

/** The actions of an opened return. */
export const WholesaleReturnActions = () => (
  <WhenOpen slice={wholesaleBackSlice}>{(document) => <Actions document={document} />}</WhenOpen>
);

/** Shows the actions by the state of the return and the user's rights. */
function Actions({ document }: { document: WholesaleReturn }) {
  const order = useWholesaleReturnOrder(document);
  const printsAudited = useSession(({ setting }) => setting.wholesaleOrderPrintNeedAudit);
  const waits = isWholesaleReturnPending(order);
  const { wholesaleReturnFid: orderFid } = order;

  const print = usePrintDocument(PRINTED_RETURN);
  const share = useSharePdf(() => returnPdf(order.branchNum, orderFid));
  const entryOf = useMenuSteps(document);
  const remove = removal($t({ defaultMessage: '请确认是否删除当前退货单?' }), {
    isOffered: (now: typeof order) => isWholesaleReturnPending(now) && may('批发退货单删除'),
    act: (now) => deleteWholesaleBackOrder({ orderFid: now.wholesaleReturnFid }),
    after: (now) =>
      showDone(
        { text: $t({ defaultMessage: '继续退货' }), route: 'whs/wholesale-back-orders/orders' },
        {
          title: $t({ defaultMessage: '删除成功' }),
          aside: <PrintDocument kind={PRINTED_RETURN} document={now} />,
        },
      ),
  });

  const actions = [
    mayCountReturn(order) && {
      title: $t({ defaultMessage: '继续添加' }),
      onPress: () => navigate('whs/wholesale-back/goods', { doc: document.key }),
    },
    (!waits || !printsAudited) && {
      title: $t({ defaultMessage: '打印' }),
      icon: 'printer',
      onPress: () => print(orderFid),
    },
    may(WHOLESALE_RETURN_PRICE) && share,
    entryOf(remove, order),
  ];
  // The menu is only needed if there are other actions besides the printer.
  return <HeaderOperators collapsed={actions.some((action) => action && !('icon' in action))} actions={actions} />;
}
