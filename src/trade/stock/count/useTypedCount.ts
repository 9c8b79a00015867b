import { useState } from 'react';
import { Keyboard } from 'react-native';
import { Toast } from '#/components/overlay/Toast';
import { quantityProblem } from '#/services/documents/quantityBounds';
import { countBounds } from '#/trade/stock/count/countedQuantity';

/** Takes the typed numbers of a count. Of a refused number no digit counts. */
export function useTypedCount<Count>(count: Count, setCount: (count: Count) => void) {
  /** The count before a number was typed into the present field. */
  const [before, setBefore] = useState(count);
  /** Why the last number was refused. */
  const [objection, setObjection] = useState<string>();
  return {
    /** Each field reports its focus. Who returns to a field sees the number that counts, also after a scan into it. */
    onFocus() {
      setBefore(count);
      setObjection(undefined);
    },
    /** Takes the count that follows from a typed quantity; `name` is that of the field. */
    take(next: Count, quantity: number, name: string) {
      const problem = quantityProblem(quantity, countBounds, name);
      setObjection(problem);
      if (!problem) return setCount(next);
      Toast.info(problem);
      setCount(before);
      // Without the focus the field shows the number that counts.
      Keyboard.dismiss();
    },
    /** Returns false once after a refused number, as the user may not have seen that another one counts. */
    isTaken(): boolean {
      if (objection) Toast.info(objection);
      setObjection(undefined);
      return !objection;
    },
  };
}
