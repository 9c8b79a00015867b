import { HeaderClear } from '#/components/header/HeaderClear';
import { savedAs, showResult } from '#/documents/resultPage';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { clientText } from '#/trade/wholesale/clientDocument';
import { PRINTED_SALE, PrintDocument } from '#/trade/wholesale/PrintDocument';
import { SaleList } from '#/trade/wholesale/sale/SaleList';
import { clearSale, isSalePending, useSale, useSaleOrder } from '#/trade/wholesale/sale/sale';
import { saleKind } from '#/trade/wholesale/sale/saleKind';

export type { DocumentParams as Params } from '#/services/navigation/routes';

/** Shows the unfinished sale. */
function NewSale() {
  const sale = useSale();
  const printsAudited = useSession(({ setting }) => setting.wholesaleOrderPrintNeedAudit);
  return (
    <SaleList
      sale={sale}
      kind={saleKind}
      onSaved={(saved) =>
        showResult({
          title: $t({ defaultMessage: '提交成功' }),
          document: savedAs(sale, saved, (id) => navigate('whs/wholesale-out-orders/order', { id })),
          message: clientText(saved.doc.order),
          again: {
            text: $t({ defaultMessage: '继续销售' }),
            route: 'whs/wholesale-out/orders',
          },
          aside: (saved.how.audit || !printsAudited) && <PrintDocument kind={PRINTED_SALE} document={saved.number} />,
          clear: saved.clear,
        })
      }
    />
  );
}

function ClearLines() {
  const sale = useSale();
  const order = useSaleOrder(sale);
  return <HeaderClear amount={isSalePending(order) ? order.details.length : 0} clear={() => clearSale(sale)} />;
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-out/order',
  component: NewSale,
  options: { title: $t({ defaultMessage: '销售清单' }), headerRight: () => <ClearLines /> },
});
