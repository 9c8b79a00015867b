import { useEffect, useState } from 'react';

export interface HeldLock<Type> {
  /** The document's number, or several joined by ",". */
  id: string;
  /** The kind of document that the lock was taken for. */
  type: Type;
}

/** Releases the lock of the first render when the component unmounts. Errors are ignored. */
export function useUnlock<Type>(unlock: (id: string, type: Type) => Promise<unknown>, lock: HeldLock<Type>): void {
  const [{ id, type }] = useState(lock);
  useEffect(() => () => void unlock(id, type).catch(console.log), [unlock, id, type]);
}
