import { type RefObject, useRef } from 'react';
import { sum } from '#/services/numbers/round';

const KILOGRAMS = ['公斤', '千克', 'kg'];

interface Scale {
  /** Adds `step` to the quantity. */
  add: () => void;
  /** Returns 0 when the weight was taken as the quantity, and 1 when the goods aren't sold by the kilogram. */
  readFromScale: (weight: number) => 0 | 1;
  focused: RefObject<boolean>;
}

/** Sets a line's base quantity to the weight on the scale. */
export function useScale(step: number, setQuantity: (quantity: number) => void, { unit }: { unit?: string }): Scale {
  const total = useRef(step);
  const focused = useRef(false);
  return {
    add() {
      total.current = sum([total.current, step]);
      setQuantity(total.current);
    },
    readFromScale(weight) {
      if (!KILOGRAMS.includes(unit?.toLowerCase() ?? '')) return 1;
      setQuantity(weight);
      return 0;
    },
    focused,
  };
}
