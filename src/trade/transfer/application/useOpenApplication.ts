import { useRequest } from '#/components/hooks/useRequest';
import { tellFailure } from '#/components/overlay/tellFailure';
import { Scanner } from '#/devices/scanner/Scanner';
import { useOpening } from '#/documents/openDocument';
import { useOpenDocument } from '#/documents/useOpenDocument';
import {
  type Application,
  applicationOpening,
  approveAll,
  isAwaitingReply,
} from '#/trade/transfer/application/applicationDocument';
import type { ListedApplication } from '#/trade/transfer/application/innerOrderService';
import type { InnerOrder } from '#/trade/transfer/application/internalApply';

/** A scanned application lies beside its goods, so all of them begin as approved. */
const atHand = (order: InnerOrder): InnerOrder => (isAwaitingReply(order) ? approveAll(order) : order);

/** Opens an application after a press in a list or a scan of its number. */
export function useOpenApplication(show: (application: Application) => void) {
  const open = useOpenDocument({
    opening: (order: ListedApplication) => applicationOpening(order),
    show,
  });
  const take = useOpening();
  const { run: scan } = useRequest((innerOrderFid: string) => take(applicationOpening({ innerOrderFid }, atHand)), {
    onSuccess: (application) => {
      void Scanner.success();
      show(application);
    },
    onError: (error) => {
      void Scanner.error();
      tellFailure(error);
    },
  });
  return { open, scan };
}
