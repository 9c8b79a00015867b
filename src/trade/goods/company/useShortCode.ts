import { useEffect, useEffectEvent, useRef } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { useRequest } from '#/components/hooks/useRequest';
import { cn2py } from '#/trade/goods/company/newGoodsInfoService';

/** The letters and digits by which a name is found. */
const shortCodeOf = async (name = ''): Promise<string> => name && (await cn2py(name)).replace(/[^A-Za-z0-9]/g, '');

/**
 * Calls with the short code of a name, a second after the user has last changed it. One typed meanwhile stays. Forms that
 * are saved sooner ask the returned function for the code that the name has by then, or would get.
 */
export function useShortCode(
  name: string | undefined,
  present: string | undefined,
  onCode: (code: string) => void,
): () => Promise<string> {
  const latest = useLatest({ name, present });
  /** A name whose code hasn't come yet. The present one is that of an earlier name. */
  const waiting = useRef<typeof latest.current>(undefined);
  const { run } = useRequest(async (asked: typeof latest.current) => ({ asked, code: await shortCodeOf(asked.name) }), {
    toast: false,
    debounceInterval: 1000,
    onError: console.warn,
    onSuccess: ({ asked, code }) => {
      const now = latest.current;
      if (now.name !== asked.name || now.present !== asked.present) return;
      waiting.current = undefined;
      onCode(code);
    },
  });
  const ask = useEffectEvent(() => {
    waiting.current = { name, present };
    void run({ name, present });
  });
  // The code of a record that was only opened may have been typed.
  const before = useRef(name);
  useEffect(() => {
    if (before.current === name) return;
    before.current = name;
    ask();
  }, [name]);

  return async () => {
    const now = latest.current;
    const isOld = waiting.current?.name === now.name && waiting.current?.present === now.present;
    return now.present && !isOld ? now.present : shortCodeOf(now.name).catch(() => now.present ?? '');
  };
}
