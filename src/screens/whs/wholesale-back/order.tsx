import { HeaderClear } from '#/components/header/HeaderClear';
import { showResult } from '#/documents/resultPage';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { documentText } from '#/trade/wholesale/documentText';
import { PrintReturn } from '#/trade/wholesale/return/PrintReturn';
import { ReturnList } from '#/trade/wholesale/return/ReturnList';
import { useWholesaleReturn, useWholesaleReturnOrder } from '#/trade/wholesale/return/returnDocument';
import { wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';

/** The unfinished return. */
function NewReturn() {
  const document = useWholesaleReturn();
  const printsAudited = useSession(({ setting }) => setting.wholesaleOrderPrintNeedAudit);
  return (
    <ReturnList
      document={document}
      onSaved={({ doc, number, clear }) =>
        showResult({
          title: $t({ defaultMessage: '操作成功' }),
          message: documentText(doc.order.clientName, number),
          again: { text: $t({ defaultMessage: '继续退货' }), route: 'whs/wholesale-back/preselect' },
          aside: !printsAudited && <PrintReturn order={number} />,
          clear,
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
