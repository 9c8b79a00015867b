import { useEffect } from 'react';
import { Modal } from '#/components/overlay/Modal';
import { lightUp } from '#/devices/screen/brightness';
import { messageOf } from '#/services/http/reply';

const tell = (error: unknown) => Modal.error(messageOf(error));

/** Lights the screen up while something on it has to be scanned, and gives back what it has changed. */
export function useFullBrightness(isNeeded: boolean): void {
  useEffect(() => {
    if (!isNeeded) return;
    const lit = lightUp().catch((error) => tell(error));
    return () => void lit.then((restore) => restore?.()).catch(tell);
  }, [isNeeded]);
}
