import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useEffectEvent } from 'react';
import { uncovered } from '#/components/overlay/Layer';
import { addTaker } from '#/devices/scanner/scanDesk';
import { scanError, scanSuccess, tellRefusal } from '#/devices/scanner/scanVoice';
import { type ScanQueue, useScanQueue } from '#/devices/scanner/useScanQueue';
import { GOODS_DIGITS } from '#/services/goods/scaleLabel';
import { getSession } from '#/services/session/session';

type Props = {
  /** Scale labels are shortened to the goods that they name. */
  enableBarcodeParams?: boolean;
  /** Whether codes are meant for this screen: while it is in front, unless given. */
  hears?: () => boolean;
  /** Whether the open dialog asks for a code. */
  isAskedFor?: () => boolean;
} & (
  | {
      /** Gets each code in its turn, and beside a shortened one the whole. The next one waits until this has ended. */
      onSuccess: (code: string, whole: string) => unknown;
      queue?: undefined;
    }
  /** A queue that takes codes from elsewhere, too. */
  | { queue: ScanQueue; onSuccess?: undefined }
);

/** Hands scanned codes to the screen that it stands in. */
export function Scanner({ onSuccess, queue, enableBarcodeParams = false, hears, isAskedFor }: Props) {
  const navigation = useContext(NavigationContext);
  const own = useScanQueue(
    async (code) => onSuccess?.(enableBarcodeParams ? goodsPart(code) : code, code),
    // What the code before has asked or told may stand over the screen.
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
/** Nothing was found, and this is why. */
Scanner.refuse = (why: string): undefined => {
  void Scanner.error();
  return tellRefusal(why);
};
