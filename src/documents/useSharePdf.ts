import type { HeaderAction } from '#/components/header/HeaderOperators';
import { useRequest } from '#/components/hooks/useRequest';
import { navigate } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

/** The menu entry that makes the server produce a PDF of the document, and then shows the way to open it. */
export function useSharePdf(produce: () => Promise<string | undefined>): HeaderAction {
  const { run } = useRequest(produce, { onSuccess: (url) => url && navigate('common/order-pdf', { url }) });
  return { title: $t({ defaultMessage: '下载分享' }), onPress: () => void run() };
}
