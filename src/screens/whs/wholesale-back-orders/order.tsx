import { savedAs, showDone } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { WholesaleReturnActions } from '#/screens/whs/wholesale-back-orders/WholesaleReturnActions';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { clientText } from '#/trade/wholesale/clientDocument';
import { PRINTED_RETURN, PrintDocument } from '#/trade/wholesale/PrintDocument';
import { ReturnList } from '#/trade/wholesale/return/ReturnList';
import { wholesaleReturnOpening } from '#/trade/wholesale/return/returnKind';

export interface Params {
  id: string;
}

const SavedReturn = ({ route }: ScreenProps<Params>) => (
  <SavedDocument opening={() => wholesaleReturnOpening({ wholesaleReturnFid: route.params.id })}>
    {(document) => (
      <ReturnList
        document={document}
        onSaved={(saved) =>
          showDone(
            { text: $t({ defaultMessage: '继续退货' }), route: 'whs/wholesale-back-orders/orders' },
            {
              document: savedAs(document, saved, (id) => navigate('whs/wholesale-back-orders/order', { id })),
              message: clientText(saved.doc.order),
              aside: <PrintDocument kind={PRINTED_RETURN} document={saved.number} />,
            },
          )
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
