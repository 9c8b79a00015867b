import { type ReactNode, useState } from 'react';
import { FilterQuery } from '#/components/filter/FilterQuery';
import type { FilterField } from '#/components/filter/filterField';
import { ModalView } from '#/components/overlay/ModalView';

interface Options<Values extends object> {
  /** The values that "重置" restores. */
  defaultValue: Values;
  /** The initial values. Default: `defaultValue`. */
  initialValue?: Values;
  /** "重置" keeps the values that `defaultValue` doesn't contain. */
  keepsRest?: boolean;
  data: readonly FilterField<NoInfer<Values>>[];
  onChange?: (values: Values) => void;
}

interface FilterPanel<Values> {
  state: Values;
  setState: (values: Values) => void;
  /** The panel. It is the last child of the screen's body, which it covers while open. */
  modal: ReactNode;
  toggleModal: () => void;
}

/** The filter values of a list, and the panel where the user changes them. */
export function useFilter<Values extends object>({
  defaultValue,
  initialValue = defaultValue,
  keepsRest = false,
  data,
  onChange,
}: Options<Values>): FilterPanel<Values> {
  const [state, setState] = useState(initialValue);
  const [visible, setVisible] = useState(false);
  const usualFilter = keepsRest ? { ...state, ...defaultValue } : defaultValue;

  const confirm = (values: Values) => {
    onChange?.(values);
    setState(values);
    setVisible(false);
  };

  return {
    state,
    setState,
    toggleModal: () => setVisible((open) => !open),
    modal: (
      <ModalView mountContainer="parent" visible={visible} onClose={() => setVisible(false)}>
        <FilterQuery data={data} value={state} defaultValue={usualFilter} onChange={confirm} />
      </ModalView>
    ),
  };
}
