import { HeaderClear } from '#/components/header/HeaderClear';
import { savedAs, showResult } from '#/documents/resultPage';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { clientText } from '#/trade/wholesale/clientDocument';
import { PRINTED_RETURN, PrintDocument } from '#/trade/wholesale/PrintDocument';
import { ReturnList } from '#/trade/wholesale/return/ReturnList';
import { useWholesaleReturn, useWholesaleReturnOrder } from '#/trade/wholesale/return/returnDocument';
import { wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';

/** Shows the unfinished return. */
function NewReturn() {
  const document = useWholesaleReturn();
  const printsAudited = useSession(({ setting }) => setting.wholesaleOrderPrintNeedAudit);
  return (
    <ReturnList
      document={document}
      onSaved={(saved) =>
        showResult({
          document: savedAs(document, saved, (id) => navigate('whs/wholesale-back-orders/order', { id })),
          message: clientText(saved.doc.order),
          again: { text: $t({ defaultMessage: '继续退货' }), route: 'whs/wholesale-back/preselect' },
          aside: !printsAudited && <PrintDocument kind={PRINTED_RETURN} document={saved.number} />,
          clear: saved.clear,
        })
      }
    />
  );
}

function ClearLines() {
  const document = useWholesaleReturn();
  const { details } = useWholesaleReturnOrder(document);
  return (
    <HeaderClear
      amount={details.filter(({ itemUseQty }) => itemUseQty > 0).length}
      clear={() => document.dispatch(wholesaleBackSlice.actions.clearItems())}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-back/order',
  component: NewReturn,
  options: { title: $t({ defaultMessage: '退货清单' }), headerRight: () => <ClearLines /> },
});
