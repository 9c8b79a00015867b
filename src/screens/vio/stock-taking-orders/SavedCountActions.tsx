import { type HeaderAction, HeaderOperators } from '#/components/header/HeaderOperators';
import { type DocumentStore, useDocumentState } from '#/documents/documentStore';
import { useDocumentIfOpen } from '#/documents/openDocument';
import { navigate } from '#/services/navigation/rootNavigation';
import { authUser } from '#/services/rights/authority';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { savedCountSlice } from '#/trade/stock/count/countDocument';
import { showCountDone } from '#/trade/stock/count/countDone';
import type { CountState } from '#/trade/stock/count/stockTaking';
import { useCountSteps } from '#/trade/stock/count/useCountSteps';

/** What can be done with a saved count as a whole, once it is open. */
export function SavedCountActions() {
  const document = useDocumentIfOpen(savedCountSlice);
  return document && <Actions document={document} />;
}

function Actions({ document }: { document: DocumentStore<CountState> }) {
  const isPending = useDocumentState(document, ({ order }) => order.orderState === 1);
  const mayDelete = useSession(({ user }) => authUser(user.privileges, '盘点单删除'));
  const { readPrices, remove } = useCountSteps(document, () => showCountDone('orders'));
  const actions: (HeaderAction | false)[] = [
    { title: $t({ defaultMessage: '扫一扫' }), onPress: () => navigate('common/scan') },
    { title: $t({ defaultMessage: '在线客服' }), onPress: () => navigate('homepage/contact-info') },
    isPending && mayDelete && { title: $t({ defaultMessage: '删除' }), onPress: () => void remove() },
    isPending && { title: $t({ defaultMessage: '读取最近进价' }), onPress: () => void readPrices() },
  ];
  return <HeaderOperators actions={actions.filter((action) => action !== false)} />;
}
