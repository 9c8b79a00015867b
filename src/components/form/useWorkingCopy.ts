import { type Dispatch, type SetStateAction, useRef } from 'react';
import { useEdited } from '#/components/form/useEdited';
import { Modal } from '#/components/overlay/Modal';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

interface Options<Value> {
  /** The value that is edited as a copy. The opener gets the copy through `onChange`, on "确定" only. */
  value: Value;
  onChange?: (value: Value) => void;
  /** Returns why the copy can't be handed back. The text is shown. */
  check?: (value: Value) => string | undefined;
}

/**
 * For screens that edit a part of a document. Only "确定" hands the changes back; leaving otherwise asks before they are
 * lost.
 */
export function useWorkingCopy<Value>(
  navigation: ScreenNavigation,
  { value, onChange, check }: Options<Value>,
): [copy: Value, setCopy: Dispatch<SetStateAction<Value>>, handBack: () => void, close: () => void] {
  const [copy, setCopy, letGo] = useEdited(value);
  const isHandedBack = useRef(false);
  /** The copy was handed back, so the screen closes without a question. */
  const close = () => {
    isHandedBack.current = true;
    letGo();
    navigation.goBack();
  };
  const handBack = () => {
    if (isHandedBack.current) return;
    const objection = check?.(copy);
    if (objection) return Modal.error(objection);
    onChange?.(copy);
    close();
  };
  return [copy, setCopy, handBack, close];
}
