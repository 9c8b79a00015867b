import { useEffect, useRef } from 'react';
import { refuseScans } from '#/components/overlay/Layer';
import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { $t } from '#/services/text/intl';

/**
 * Does one thing at a time. "请稍等" covers the screen and scans aren't heard until it is done; what `work` resolves to
 * is called then. Presses meanwhile are dropped.
 */
export function useCover() {
  const isBusy = useRef(false);
  const hasLeft = useRef(false);
  useEffect(() => {
    hasLeft.current = false;
    return () => {
      hasLeft.current = true;
    };
  }, []);

  const cover = async (work: () => Promise<() => void>): Promise<void> => {
    if (isBusy.current) return;
    isBusy.current = true;
    const toast = Toast.loading($t({ defaultMessage: '请稍等' }), 0, undefined, true);
    const hearScans = refuseScans();
    const done = await work().finally(() => {
      removeOverlay(toast);
      hearScans();
      isBusy.current = false;
    });
    done();
  };
  /** Whether the user has left the screen. */
  return { cover, isGone: () => hasLeft.current };
}
