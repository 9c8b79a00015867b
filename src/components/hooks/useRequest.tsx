import { useEffect, useLayoutEffect, useState } from 'react';
import { Stopped } from '#/components/overlay/ask';
import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { tellFailure } from '#/components/overlay/tellFailure';
import { $t } from '#/services/text/intl';

interface Options<Result> {
  /** Receives the result of the latest call, unless the screen has closed. */
  onSuccess?: (result: Result) => void;
  /** Receives a result that came too late to be shown, such as a lock that must be released. */
  onLate?: (result: Result) => void;
  /** Receives the error. Without it a dialog shows the message. */
  onError?: (error: unknown) => void;
  /**
   * Milliseconds in which further calls with the same arguments are dropped, so that a double tap runs once. With 0
   * every call runs.
   */
  throttleInterval?: number;
  /** Milliseconds of quiet after which the last call of a burst runs, as for a search that is being typed. */
  debounceInterval?: number;
  /** The text shown while a call runs. Default: "请稍等"; false shows none. */
  toast?: boolean | string;
  /** Keeps `loading` up to date. */
  loadingState?: boolean;
  /** Called with true when a call starts, and with false when the last one has ended. */
  onLoading?: (loading: boolean) => void;
}

type Call<Args extends unknown[], Result> = (...args: Args) => Promise<Result | undefined>;

/** The key of a call's arguments. Press events are left out: they differ each time and can't be serialised. */
function written(args: unknown[]): string {
  try {
    return JSON.stringify(args.filter((arg) => !(arg as { nativeEvent?: unknown } | undefined)?.nativeEvent));
  } catch {
    return '';
  }
}

/** Drops repeated calls within the given time. They return the result of the first one. */
function throttle<Args extends unknown[], Result>(call: Call<Args, Result>, interval: number): Call<Args, Result> {
  let ranAt = Number.NEGATIVE_INFINITY;
  let ranWith: Args;
  let answer: Promise<Result | undefined>;
  return (...args) => {
    const now = performance.now();
    if (now - ranAt >= interval || written(args) !== written(ranWith)) {
      ranAt = now;
      ranWith = args;
      answer = call(...args);
    }
    return answer;
  };
}

/** Waits for a pause and runs the last call. All calls before it return its result. */
function debounce<Args extends unknown[], Result>(call: Call<Args, Result>, interval: number): Call<Args, Result> {
  let timer: ReturnType<typeof setTimeout>;
  let waiting: ((answer: Promise<Result | undefined>) => void)[] = [];
  return (...args) => {
    clearTimeout(timer);
    timer = setTimeout(() => {
      const answer = call(...args);
      for (const resolve of waiting) resolve(answer);
      waiting = [];
    }, interval);
    return new Promise((resolve) => waiting.push(resolve));
  };
}

function createRequest<Args extends unknown[], Result>({ throttleInterval = 300, debounceInterval = 0 }) {
  let operation: (...args: Args) => Promise<Result>;
  let options: Options<Result>;
  let report: (loading: boolean) => void;
  let gone = false;
  let calls = 0;
  let running = 0;
  let toast: number | undefined;

  const start = () => {
    running += 1;
    if (gone) return;
    const text = typeof options.toast === 'string' ? options.toast : $t({ defaultMessage: '请稍等' });
    if (options.toast !== false) toast ??= Toast.loading(text, 0, undefined, true);
    report(true);
  };
  const hideToast = () => {
    if (toast !== undefined) removeOverlay(toast);
    toast = undefined;
  };
  const end = () => {
    running -= 1;
    if (running) return;
    hideToast();
    if (!gone) report(false);
  };

  const call: Call<Args, Result> = async (...args) => {
    calls += 1;
    const number = calls;
    start();
    try {
      const result = await operation(...args);
      if (gone || number !== calls) {
        options.onLate?.(result);
        return;
      }
      options.onSuccess?.(result);
      return result;
    } catch (error) {
      if (gone || error instanceof Stopped) return;
      if (options.onError) options.onError(error);
      else tellFailure(error);
    } finally {
      end();
    }
  };

  return {
    run: debounceInterval
      ? debounce(call, debounceInterval)
      : throttleInterval
        ? throttle(call, throttleInterval)
        : call,
    update(...latest: [typeof operation, typeof options, typeof report]) {
      [operation, options, report] = latest;
    },
    mount() {
      gone = false;
      return () => {
        gone = true;
        hideToast();
      };
    },
  };
}

/**
 * Runs a back-office call that a user has started: shows a loading cover, runs a double tap once, drops results that a
 * later call has overtaken, and shows errors. Nothing is shown after the screen has closed.
 */
export function useRequest<Args extends unknown[], Result>(
  operation: (...args: Args) => Promise<Result>,
  options: Options<Result> = {},
): { run: Call<Args, Result>; loading: boolean } {
  const [loading, setLoading] = useState(false);
  const [request] = useState(() => createRequest<Args, Result>(options));

  useLayoutEffect(() => {
    request.update(operation, options, (busy) => {
      if (options.loadingState) setLoading(busy);
      options.onLoading?.(busy);
    });
  });
  useEffect(() => request.mount(), [request]);

  return { run: request.run, loading };
}
