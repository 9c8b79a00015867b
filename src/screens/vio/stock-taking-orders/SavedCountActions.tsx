import { HeaderOperators } from '#/components/header/HeaderOperators';
import { scanByCamera } from '#/components/media/CameraScanner';
import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { WhenOpen } from '#/documents/openDocument';
import { showDone } from '#/documents/resultPage';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';
import { savedCountSlice } from '#/trade/stock/count/countDocument';
import { COUNT_LISTS } from '#/trade/stock/count/countDone';
import type { CountState } from '#/trade/stock/count/stockTaking';
import { useCountSteps } from '#/trade/stock/count/useCountSteps';

/** The actions of an opened saved count. */
export const SavedCountActions = () => (
  <WhenOpen slice={savedCountSlice}>{(document) => <Actions document={document} />}</WhenOpen>
);

function Actions({ document }: { document: DocumentStore<CountState> }) {
  const order = useDocumentState(document, (state) => state.order);
  const { readPrices, removal } = useCountSteps(document, () => showDone(COUNT_LISTS.orders));
  const actions = [
    { title: $t({ defaultMessage: '扫一扫' }), onPress: () => void scanByCamera() },
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    removal(order),
    order.orderState === 1 && { title: $t({ defaultMessage: '读取最近进价' }), onPress: () => void readPrices() },
  ];
  return <HeaderOperators actions={actions} />;
}
