import { useEffect, useEffectEvent, useRef } from 'react';
import { useLatest } from '#/components/hooks/useLatest';
import { useRequest } from '#/components/hooks/useRequest';
import { cn2py } from '#/trade/goods/company/newGoodsInfoService';

/** The letters and digits by which a name is found. Empty when they can't be had. */
export async function shortCodeOf(name = ''): Promise<string> {
  const letters = name && (await cn2py(name).catch(console.warn));
  return letters ? letters.replace(/[^A-Za-z0-9]/g, '') : '';
}

interface Naming {
  name?: string;
  /** The code that stood there when the name was given. */
  present?: string;
  /** The one of this name, once it was asked for. */
  code?: Promise<string>;
}

/** Asks for the code once, and again after a failure. */
async function codeFor(naming: Naming): Promise<string> {
  naming.code ??= shortCodeOf(naming.name);
  const code = await naming.code;
  if (!code) naming.code = undefined;
  return code;
}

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
  const typed = useRef<Naming>(undefined);
  /** The typed name whose code hasn't come yet. The present one is that of an earlier name. */
  const waiting = (): Naming | undefined => {
    const now = latest.current;
    return typed.current?.name === now.name && typed.current?.present === now.present ? typed.current : undefined;
  };

  const { run } = useRequest(async (naming: Naming) => ({ naming, code: await codeFor(naming) }), {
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
  // A record that is opened brings its own code, which may have been typed.
  const before = useRef({ name, present });
  useEffect(() => {
    const last = before.current;
    before.current = { name, present };
    if (last.name !== name && last.present === present) ask();
  }, [name, present]);

  return async () => {
    const now = latest.current;
    const naming = waiting() ?? (now.present ? undefined : { ...now });
    return (naming && (await codeFor(naming))) || (now.present ?? '');
  };
}
