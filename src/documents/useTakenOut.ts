import { useEffect, useRef } from 'react';
import type { TakenOut } from '#/documents/takeOut';

/**
 * Whatever a screen has taken out is given back when the screen goes, also when the document arrives only then.
 * `keep` answers the document; `giveBack` ends it earlier.
 */
export function useTakenOut() {
  const taken = useRef<TakenOut<unknown>>(undefined);
  const isGone = useRef(false);

  const giveBack = () => {
    taken.current?.giveBack();
    taken.current = undefined;
  };
  useEffect(() => {
    isGone.current = false;
    return () => {
      isGone.current = true;
      taken.current?.giveBack();
      taken.current = undefined;
    };
  }, []);

  const keep = async <Document>(taking: Promise<TakenOut<Document>>): Promise<Document> => {
    const arrived = await taking;
    taken.current?.giveBack();
    taken.current = arrived;
    if (isGone.current) giveBack();
    return arrived.document;
  };
  return { keep, giveBack };
}
