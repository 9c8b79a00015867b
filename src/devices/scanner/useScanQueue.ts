import { useEffect, useRef } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { Toast } from '#/components/overlay/Toast';
import { Scanner } from '#/devices/scanner/Scanner';
import { $t } from '#/services/text/intl';

/**
 * Takes scanned codes one after the other, so that none is lost while one is looked up or asks something:
 *
 *     const scans = useScanQueue(takeCode);
 *     <Scanner everyCode isAskedFor={scans.isBusy} onSuccess={scans.push} />
 *
 * What is made of them is sent after `settled`.
 */
export function useScanQueue<Result>(take: (code: string) => Promise<Result>) {
  const latest = useLatest(take);
  const queue = useRef({ length: 0, last: Promise.resolve() as Promise<unknown>, isLeft: false });

  useEffect(() => {
    const { current } = queue;
    current.isLeft = false;
    return () => {
      current.isLeft = true;
      // The first one is being looked up already.
      const count = current.length - 1;
      if (count < 1) return;
      void Scanner.error();
      Toast.fail($t({ defaultMessage: '还有{count}个条码未处理' }, { count }));
    };
  }, []);

  /** Resolves to what has become of the code; to nothing after a failure, or when the screen was left before its turn. */
  const push = (code: string): Promise<Result | undefined> => {
    queue.current.length += 1;
    const taken = queue.current.last
      .then(() => (queue.current.isLeft ? undefined : latest.current(code)))
      .catch((error) => void console.warn(error))
      .finally(() => {
        queue.current.length -= 1;
      });
    queue.current.last = taken;
    return taken as Promise<Result | undefined>;
  };

  return {
    push,
    isBusy: () => queue.current.length > 0,
    /** Resolves when no code is left, those included that come meanwhile. */
    async settled() {
      while (queue.current.length > 0) await queue.current.last;
    },
  };
}
