import { useState } from 'react';
import { useKeepChanges } from '#/components/hooks/useKeepChanges';
import { isSameRecord } from '#/services/documents/changes';

/**
 * What a screen edits. Whoever leaves is asked only where it says something else than in the beginning. After a save the
 * returned function lets the screen close.
 */
export function useEdited<Value>(begin: Value | (() => Value)) {
  const [opened] = useState(begin);
  const [held, setHeld] = useState(opened);
  const letGo = useKeepChanges(!isSameRecord(held, opened));
  return [held, setHeld, letGo] as const;
}
