import { type Dispatch, type SetStateAction, useState } from 'react';
import { Modal } from '#/components/overlay/Modal';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

interface Options<Value> {
  /** What the opener holds. It hears nothing until the copy is handed back. */
  value: Value;
  onChange?: (value: Value) => void;
  /** A text stops the copy from being handed back, and is shown. */
  check?: (value: Value) => string | undefined;
}

/** For screens that edit a part of a document: whoever leaves without "确定" has changed nothing. */
export function useWorkingCopy<Value>(
  navigation: ScreenNavigation,
  { value, onChange, check }: Options<Value>,
): [copy: Value, setCopy: Dispatch<SetStateAction<Value>>, handBack: () => void] {
  const [copy, setCopy] = useState(value);
  const handBack = () => {
    const objection = check?.(copy);
    if (objection) return Modal.error(objection);
    onChange?.(copy);
    navigation.goBack();
  };
  return [copy, setCopy, handBack];
}
