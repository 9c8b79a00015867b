import { type ReactNode, useState } from 'react';
import { FilterQuery } from '#/components/filter/FilterQuery';
import type { FilterField } from '#/components/filter/filterField';
import { ModalView } from '#/components/overlay/ModalView';

interface Options<Values extends object> {
  /** What "重置" goes back to, … */
  defaultValue: Values;
  /** … and what the list starts with, where that is something else. */
  initialValue?: Values;
  /** "重置" leaves alone what `defaultValue` doesn't name. */
  keepsRest?: boolean;
  data: readonly FilterField<NoInfer<Values>>[];
  onChange?: (values: Values) => void;
  scrollable?: boolean;
}

interface FilterPanel<Values> {
  state: Values;
  setState: (values: Values) => void;
  /** Stands last in the screen's body and covers it while it is open. */
  modal: ReactNode;
  toggleModal: () => void;
}

/** What a list is narrowed by, and the panel to change it. */
export function useFilter<Values extends object>({
  defaultValue,
  initialValue = defaultValue,
  keepsRest = false,
  data,
  onChange,
  scrollable,
}: Options<Values>): FilterPanel<Values> {
  const [state, setState] = useState(initialValue);
  const [visible, setVisible] = useState(false);
  const usual = keepsRest ? { ...state, ...defaultValue } : defaultValue;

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
        <FilterQuery data={data} value={state} defaultValue={usual} onChange={confirm} scrollable={scrollable} />
      </ModalView>
    ),
  };
}
