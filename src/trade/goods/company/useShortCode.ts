import { useEffect, useEffectEvent, useRef } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { useRequest } from '#/components/hooks/useRequest';
import { cn2py } from '#/trade/goods/company/newGoodsInfoService';

/** Returns the short code of a name, or an empty text when the request fails. */
export const shortCodeOf = async (name = ''): Promise<string> =>
  (name && (await cn2py(name).catch(console.warn))) || '';

/** Returns only the letters and digits of the short code, as for categories and brands. */
export const plainCodeOf = async (name = ''): Promise<string> => (await shortCodeOf(name)).replace(/[^A-Za-z0-9]/g, '');

interface Naming {
  name?: string;
  /** The short code at the time when the name was typed. */
  present?: string;
  /** The short code of this name, after the request has begun. */
  code?: Promise<string>;
}

/** Reads the code once, and again after a failure. */
async function codeFor(naming: Naming, codeOf: typeof shortCodeOf): Promise<string> {
  naming.code ??= codeOf(naming.name);
  const code = await naming.code;
  if (!code) naming.code = undefined;
  return code;
}

/**
 * Calls `onCode` with the short code of a name, a second after the last change. A code that the user has typed
 * meanwhile stays. The returned function is for forms that are saved earlier, and resolves to the current code of the
 * name.
 */
export function useShortCode(
  name: string | undefined,
  present: string | undefined,
  onCode: (code: string) => void,
  codeOf = shortCodeOf,
): () => Promise<string> {
  const latest = useLatest({ name, present });
  const typed = useRef<Naming>(undefined);
  /** Returns the typed name if its code is still missing. The shown code is that of an earlier name. */
  const waiting = (): Naming | undefined => {
    const now = latest.current;
    return typed.current?.name === now.name && typed.current?.present === now.present ? typed.current : undefined;
  };

  const { run } = useRequest(async (naming: Naming) => ({ naming, code: await codeFor(naming, codeOf) }), {
    toast: false,
    debounceInterval: 1000,
    onSuccess: ({ naming, code }) => {
      if (!code || naming !== waiting()) return;
      typed.current = undefined;
      onCode(code);
    },
  });
  const ask = useEffectEvent(() => {
    typed.current = { name, present };
    void run(typed.current);
  });
  // An opened record has its own code, which may have been typed.
  const before = useRef({ name, present });
  useEffect(() => {
    const last = before.current;
    before.current = { name, present };
    if (last.name !== name && last.present === present) ask();
  }, [name, present]);

  return async () => {
    const now = latest.current;
    const naming = waiting() ?? (now.present ? undefined : { ...now });
    return (naming && (await codeFor(naming, codeOf))) || (now.present ?? '');
  };
}
