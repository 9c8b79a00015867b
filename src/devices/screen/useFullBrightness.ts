import { useEffect } from 'react';
import { tellFailure } from '#/components/overlay/tellFailure';
import { lightUp } from '#/devices/screen/brightness';

/** Lights the screen up while something on it has to be scanned, and gives back what it has changed. */
export function useFullBrightness(isNeeded: boolean): void {
  useEffect(() => {
    if (!isNeeded) return;
    const lit = lightUp().catch(tellFailure);
    return () => void lit.then((restore) => restore?.()).catch(tellFailure);
  }, [isNeeded]);
}
