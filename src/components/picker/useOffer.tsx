import { type ReactNode, useEffect } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { useLoad } from '#/components/hooks/useLoad';
import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { LoadFailure } from '#/components/page/LoadFailure';
import { $t } from '#/services/text/intl';

interface Offer<Items> {
  /** Absent while they are loading, and after a failure. */
  data: Items | undefined;
  isLoading: boolean;
  /** Shown instead of items that couldn't be loaded. */
  failure: ReactNode;
}

/** Loads the items of a picker once. A failure is shown in a dialog, and the picker stays open. */
export function useOffer<Items>(load: () => Promise<Items>): Offer<Items> {
  const latest = useLatest(load);
  const { data, error, isLoading, reload } = useLoad(() => latest.current(), [latest], {
    onError: tellFailure,
  });
  return {
    data,
    isLoading,
    failure: error !== undefined && (
      <LoadFailure message={$t({ defaultMessage: '加载失败' })} onRetry={() => void reload()} />
    ),
  };
}

/** Covers the screen while something loads. */
export function useWaitToast(isLoading: boolean, text = $t({ defaultMessage: '请稍等' })): void {
  useEffect(() => {
    if (!isLoading) return;
    const toast = Toast.loading(text, 0, undefined, true);
    return () => removeOverlay(toast);
  }, [isLoading, text]);
}
