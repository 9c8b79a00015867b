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

/** Opens an application after a press in a list or a scan of its number. With `replies` the user can reply to it. */
export function useOpenApplication(show: (application: Application) => void, replies = false) {
  const open = useOpenDocument({
    opening: (order: ListedApplication) => applicationOpening(order, { replies }),
    show,
  });
  const take = useOpening();
  const scanned = { replies, ...(replies && { prepare: atHand }) };
  const { run: scan } = useRequest((innerOrderFid: string) => take(applicationOpening({ innerOrderFid }, scanned)), {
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
