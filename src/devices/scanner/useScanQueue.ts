import { useEffect, useRef } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { Toast } from '#/components/overlay/Toast';
import { scanError } from '#/devices/scanner/scanVoice';
import { $t } from '#/services/text/intl';

export type ScanQueue = Pick<ReturnType<typeof useScanQueue>, 'push' | 'isBusy'>;

/**
 * Takes scanned codes one after the other, so that none is lost while one is looked up or asks something:
 *
 *     const scans = useScanQueue(takeCode);
 *     <Scanner queue={scans} />
 *
 * What is made of them is sent after `settled`. A `Scanner` with `onSuccess` has a queue of its own.
 */
export function useScanQueue<Result>(
  take: (code: string) => Promise<Result>,
  /** Resolves when the next code can be taken. */
  isReady: () => Promise<void> = async () => {},
) {
  const latest = useLatest({ take, isReady });
  const queue = useRef({ length: 0, taking: 0, last: Promise.resolve() as Promise<unknown>, isLeft: false });

  useEffect(() => {
    const { current } = queue;
    current.isLeft = false;
    return () => {
      current.isLeft = true;
      const count = current.length - current.taking;
      if (count < 1) return;
      void scanError();
      Toast.fail($t({ defaultMessage: '还有{count}个条码未处理' }, { count }));
    };
  }, []);

  /** Resolves to the result for the code, or to undefined after a failure or if the screen was left before. */
  const push = (code: string): Promise<Result | undefined> => {
    queue.current.length += 1;
    const taken = queue.current.last
      .then(() => latest.current.isReady())
      .then(() => {
        if (queue.current.isLeft) return undefined;
        queue.current.taking = 1;
        return latest.current.take(code);
      })
      .catch((error) => void console.warn(error))
      .finally(() => {
        queue.current.length -= 1;
        queue.current.taking = 0;
      });
    queue.current.last = taken;
    return taken as Promise<Result | undefined>;
  };

  return {
    push,
    isBusy: () => queue.current.length > 0,
    /** Resolves when no code is waiting, also none that arrived since the call. */
    async settled() {
      while (queue.current.length > 0) await queue.current.last;
    },
  };
}
