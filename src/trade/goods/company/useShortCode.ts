import { useEffect, useEffectEvent, useRef } from 'react';
import { cn2py } from '#/trade/goods/company/newGoodsInfoService';

/** Calls with the short code of a name, a second after the user has last changed it. One typed meanwhile stays. */
export function useShortCode(
  name: string | undefined,
  present: string | undefined,
  onCode: (code: string) => void,
): void {
  const presentCode = useEffectEvent(() => present);
  const take = useEffectEvent(onCode);
  const opened = useRef<{ name?: string } | undefined>({ name });
  useEffect(() => {
    // The code of a record that was only opened may have been typed.
    if (opened.current && opened.current.name === name) return;
    opened.current = undefined;
    let isLatest = true;
    const before = presentCode();
    const timer = setTimeout(async () => {
      const code = name ? await cn2py(name).catch(() => undefined) : '';
      if (isLatest && typeof code === 'string' && presentCode() === before) take(code.replace(/[^A-Za-z0-9]/g, ''));
    }, 1000);
    return () => {
      isLatest = false;
      clearTimeout(timer);
    };
  }, [name]);
}
