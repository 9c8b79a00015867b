import { useRef } from 'react';
import type { Change } from '#/components/form/formRows';
import { type Made, unmade } from '#/components/form/typedNumber';

/**
 * Returns a function that fills in what a register says about the barcode of new goods. What it said about the barcode
 * before goes, as new goods would otherwise keep the price of others. What somebody has typed stays.
 */
export function useRegisterData<Draft extends object>(): (held: Draft, said: Change<Draft>) => (now: Draft) => Draft {
  const last = useRef<Made<Draft>>(undefined);
  return (held, said) => {
    const wrong = last.current;
    const without = (draft: Draft): Draft => (wrong ? { ...draft, ...unmade(draft, wrong) } : draft);
    last.current = { draft: without(held), change: said };
    return (now) => {
      const draft = without(now);
      return { ...draft, ...said(draft) };
    };
  };
}
