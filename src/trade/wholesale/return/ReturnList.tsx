import { DocumentNotes } from '#/documents/DocumentNotes';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { keepChange } from '#/documents/keepChange';
import type { Saved } from '#/documents/savedKind';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { navigate } from '#/services/navigation/rootNavigation';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import {
  changeReturned,
  changeWholesaleReturn,
  isWholesaleReturnPending,
  mayCountReturn,
  mayEditReturn,
  RETURN_RIGHTS,
  removeWholesaleReturnLine,
  returnState,
  saveWholesaleReturnLine,
  useWholesaleReturnOrder,
  WHOLESALE_RETURN_PRICE,
  type WholesaleReturn,
} from '#/trade/wholesale/return/returnDocument';
import { wholesaleReturnKind } from '#/trade/wholesale/return/returnKind';
import type { SavedReturn } from '#/trade/wholesale/return/wholesaleBackService';
import type { WholesaleReturnState } from '#/trade/wholesale/return/wholesaleReturn';
import { SalesmanItem } from '#/trade/wholesale/SalesmanItem';
import { saveActions } from '#/trade/wholesale/saveActions';
import { WholesaleFooter } from '#/trade/wholesale/WholesaleFooter';
import { WholesaleLineCard } from '#/trade/wholesale/WholesaleLineCard';
import { type WholesaleLine, wholesaleLineKey } from '#/trade/wholesale/wholesaleLines';

interface Props {
  document: WholesaleReturn;
  onSaved: (saved: Saved<WholesaleReturnState, SavedReturn>) => void;
}

/** The client and the salesman of a return. */
function ReturnHead({ document, isEditable }: { document: WholesaleReturn; isEditable: boolean }) {
  const order = useWholesaleReturnOrder(document);
  const { orderSeller } = order;
  const waits = isWholesaleReturnPending(order);
  return (
    <>
      <InfoCard
        facts={[
          !!order.wholesaleReturnFid && [$t({ defaultMessage: '退货单号' }), order.wholesaleReturnFid],
          [$t({ defaultMessage: '客户' }), order.clientName],
          [$t({ defaultMessage: '仓库' }), order.storehouseName],
          !isEditable && [$t({ defaultMessage: '销售员' }), orderSeller],
          waits
            ? [$t({ defaultMessage: '制单人' }), joined(' · ', order.orderCreator, order.orderCreateTime)]
            : [$t({ defaultMessage: '审核人' }), joined(' · ', order.orderAuditor, order.orderAuditTime)],
          !isEditable && !!order.orderMemo && [$t({ defaultMessage: '单据备注' }), order.orderMemo],
        ]}
      />
      {isEditable && (
        <DocumentNotes
          memo={order.orderMemo}
          onChangeMemo={(orderMemo) => changeWholesaleReturn(document, { orderMemo })}
          placeholder={$t({ defaultMessage: '输入订单备注' })}
        >
          <SalesmanItem order={order} onChange={(salesman) => changeWholesaleReturn(document, salesman)} />
        </DocumentNotes>
      )}
    </>
  );
}

interface LineProps {
  document: WholesaleReturn;
  line: WholesaleLine;
  isEditable: boolean;
  mayCount: boolean;
}

/** A line of a return. Lines of a saved return open in an editor, which reads the goods and their lots again. */
const ReturnLineCard = ({ document, line, isEditable, mayCount }: LineProps) => (
  <WholesaleLineCard
    {...quantityBounds('wholesale', getSession().setting, line.itemUseQty)}
    line={line}
    priceAuthority={WHOLESALE_RETURN_PRICE}
    editable={isEditable && !document.key}
    disabled={!mayCount}
    onChange={(useQty, itemMemo) =>
      keepChange(changeReturned(line, { useQty }), (counted) =>
        saveWholesaleReturnLine(document, { ...counted, itemMemo }),
      )
    }
    onPress={() => navigate('whs/wholesale-back/edit', { item: line, doc: document.key })}
    onRemove={() => removeWholesaleReturnLine(document, line)}
  />
);

/** The list of a wholesale return, either the unfinished one or a saved one. */
export function ReturnList({ document, onSaved }: Props) {
  const order = useWholesaleReturnOrder(document);
  const { details } = order;
  const isEditable = mayEditReturn(order);
  const mayCount = mayCountReturn(order);
  const submit = useDocumentSubmit(wholesaleReturnKind, document, onSaved);
  return (
    <DocumentScreen
      lines={details}
      extraData={isEditable}
      keyExtractor={wholesaleLineKey}
      renderLine={(line) => (
        <ReturnLineCard document={document} line={line} isEditable={isEditable} mayCount={mayCount} />
      )}
      head={<ReturnHead document={document} isEditable={isEditable} />}
      footer={
        <WholesaleFooter
          lines={details}
          priceRight={WHOLESALE_RETURN_PRICE}
          actions={
            isWholesaleReturnPending(order)
              ? saveActions({ rights: RETURN_RIGHTS, submit, isEmpty: details.length === 0 })
              : [{ text: returnState(order).text, type: 'primary', disabled: true, onPress: () => {} }]
          }
        />
      }
    />
  );
}
