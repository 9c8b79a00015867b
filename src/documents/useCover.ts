import { useEffect, useRef } from 'react';
import { refuseScans } from '#/components/overlay/Layer';
import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { followPlace, getPlace } from '#/services/navigation/rootNavigation';
import { $t } from '#/services/text/intl';

interface Cover {
  /** The screen that is covered. */
  at?: string;
  /** Removes the cover. Absent while another screen lies above. */
  lift?: () => void;
}

const covers = new Set<Cover>();

/** The open screens, the one in front last. */
const openScreens = (): (string | undefined)[] =>
  getPlace()?.routes.map((route) => ('key' in route ? route.key : undefined)) ?? [];

function raise(): () => void {
  const toast = Toast.loading($t({ defaultMessage: '请稍等' }), 0, undefined, true);
  const hearScans = refuseScans();
  return () => {
    removeOverlay(toast);
    hearScans();
  };
}

// Removes the cover while another screen lies above it, such as one to choose from, and then puts it back.
followPlace(() => {
  const below = openScreens().slice(0, -1);
  for (const cover of covers) {
    if (cover.at && below.includes(cover.at)) {
      cover.lift?.();
      cover.lift = undefined;
    } else cover.lift ??= raise();
  }
});

/**
 * Runs one task at a time, and drops presses meanwhile. "请稍等" covers the screen and scans are refused until it is done;
 * then the function that `work` resolves to is called.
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
    const own: Cover = { at: openScreens().at(-1), lift: raise() };
    covers.add(own);
    const done = await work().finally(() => {
      covers.delete(own);
      own.lift?.();
      isBusy.current = false;
    });
    done();
  };
  /** Whether the user has left the screen. */
  return { cover, isGone: () => hasLeft.current };
}
