import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';
import { uncovered } from '#/components/overlay/Layer';
import { addTaker } from '#/devices/scanner/scanDesk';
import { scanError, scanSuccess, tellRefusal } from '#/devices/scanner/scanVoice';
import { type ScanQueue, useScanQueue } from '#/devices/scanner/useScanQueue';
import { GOODS_DIGITS } from '#/services/goods/scaleLabel';
import { getSession } from '#/services/session/session';

type Props = {
  /** Shortens scale labels to the part that names the goods. */
  enableBarcodeParams?: boolean;
  /** Whether this screen takes codes. Default: while it is in front. */
  hears?: () => boolean;
  /** Whether the open dialog asks for a code. */
  isAskedFor?: () => boolean;
} & (
  | {
      /**
       * Receives the codes one after the other, the next one when this has ended. `whole` is the code before it was
       * shortened.
       */
      onSuccess: (code: string, whole: string) => unknown;
      queue?: undefined;
    }
  /** A queue that also takes codes from other sources. */
  | { queue: ScanQueue; onSuccess?: undefined }
);

/** Passes scanned codes to the screen around it. */
export function Scanner({ onSuccess, queue, enableBarcodeParams = false, hears, isAskedFor }: Props) {
  const navigation = useContext(NavigationContext);
  const own = useScanQueue(
    async (code) => onSuccess?.(enableBarcodeParams ? goodsPart(code) : code, code),
    // Waits until the messages about the previous code are closed.
    async () => (isAskedFor?.() ? undefined : uncovered()),
  );
  const { push, isBusy } = queue ?? own;

  const isInFront = useEffectEvent(() => (hears ? hears() : (navigation?.isFocused() ?? true)));
  const isAsked = useEffectEvent(() => isAskedFor?.() ?? false);
  const take = useEffectEvent(push);
  const isTaking = useEffectEvent(isBusy);
  useEffect(
    () =>
      addTaker({
        isInFront: () => isInFront(),
        isAskedFor: () => isAsked(),
        isBusy: () => isTaking(),
        push: (code) => take(code),
      }),
    [],
  );
  return null;
}

function goodsPart(code: string): string {
  const preBarcode = getSession().setting.barcodeParams?.preBarcode;
  return preBarcode && code.startsWith(preBarcode) ? code.slice(0, GOODS_DIGITS) : code;
}

Scanner.success = scanSuccess;
Scanner.error = scanError;
/** Refuses a code and shows the reason. */
Scanner.refuse = (why: string): undefined => {
  void Scanner.error();
  return tellRefusal(why);
};
