import { SavedDocument } from '#/documents/SavedDocument';
import { showWholesaleReturnDone } from '#/screens/whs/wholesale-back-orders/returnDone';
import { WholesaleReturnActions } from '#/screens/whs/wholesale-back-orders/WholesaleReturnActions';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { documentText } from '#/trade/wholesale/documentText';
import { ReturnList } from '#/trade/wholesale/return/ReturnList';
import { wholesaleReturnOpening } from '#/trade/wholesale/return/returnKind';

export interface Params {
  id: string;
}

/** A saved return. */
const SavedReturn = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => wholesaleReturnOpening({ wholesaleReturnFid: route.params.id })}>
    {(document) => (
      <ReturnList
        document={document}
        onSaved={({ doc, number }) =>
          showWholesaleReturnDone({ message: documentText(doc.order.clientName, number), order: number })
        }
      />
    )}
  </SavedDocument>
);

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-back-orders/order',
  component: SavedReturn,
  options: { title: $t({ defaultMessage: '退货清单' }), headerRight: () => <WholesaleReturnActions /> },
});
