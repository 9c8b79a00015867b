import { useEffect } from 'react';
import { tellFailure } from '#/components/overlay/tellFailure';
import { lightUp } from '#/devices/screen/brightness';

/** Sets the screen to full brightness while a code on it has to be scanned, and restores it afterwards. */
export function useFullBrightness(isNeeded: boolean): void {
  useEffect(() => {
    if (!isNeeded) return;
    const lit = lightUp().catch(tellFailure);
    return () => void lit.then((restore) => restore?.()).catch(tellFailure);
  }, [isNeeded]);
}
