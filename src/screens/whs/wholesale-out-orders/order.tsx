import { savedAs, showDone } from '#/documents/resultPage';
import { SavedDocument } from '#/documents/SavedDocument';
import { SaleActions } from '#/screens/whs/wholesale-out-orders/SaleActions';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { clientText } from '#/trade/wholesale/clientDocument';
import { PRINTED_SALE, PrintDocument } from '#/trade/wholesale/PrintDocument';
import { SaleList } from '#/trade/wholesale/sale/SaleList';
import { saleOpening, savedSaleKind } from '#/trade/wholesale/sale/saleKind';

export interface Params {
  id: string;
}

function SavedSale({ route }: ScreenProps<Params>) {
  const printsAudited = useSession(({ setting }) => setting.wholesaleOrderPrintNeedAudit);
  return (
    <SavedDocument opening={() => saleOpening({ orderFid: route.params.id })}>
      {(sale) => (
        <SaleList
          sale={sale}
          kind={savedSaleKind}
          onSaved={(saved) =>
            showDone('whs/wholesale-out-orders/orders', {
              document: savedAs(sale, saved, (id) => navigate('whs/wholesale-out-orders/order', { id })),
              message: clientText(saved.doc.order),
              aside: (saved.how.audit || !printsAudited) && (
                <PrintDocument kind={PRINTED_SALE} document={saved.number} />
              ),
            })
          }
        />
      )}
    </SavedDocument>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-out-orders/order',
  component: SavedSale,
  options: { title: $t({ defaultMessage: '销售明细' }), headerRight: () => <SaleActions /> },
});
