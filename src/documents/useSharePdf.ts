import { useRequest } from '#/components/hooks/useRequest';
import { navigate } from '#/services/navigation/rootNavigation';

/** Has the server make a table or a PDF, and shows where it is. */
export const useSharePdf = (produce: () => Promise<string | undefined>): (() => void) => {
  const { run } = useRequest(produce, { onSuccess: (url) => url && navigate('common/order-pdf', { url }) });
  return () => void run();
};
