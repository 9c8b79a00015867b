import { useState } from 'react';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { isSameRecord } from '#/services/documents/changes';

/**
 * Holds the value that a screen edits. Leaving asks first where the value differs from the opened one. The returned
 * function lets the screen close after a save.
 */
export function useEdited<Value>(begin: Value | (() => Value)) {
  const [opened] = useState(begin);
  const [held, setHeld] = useState(opened);
  const letGo = useKeepChanges(!isSameRecord(held, opened));
  return [held, setHeld, letGo] as const;
}
