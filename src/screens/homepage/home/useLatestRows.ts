import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { useShown } from '#/components/hooks/useShown';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

/**
 * The newest entries of a list, renewed whenever the screen is shown. What is known stays until then, and a failure only
 * counts when nothing is known.
 */
export function useLatestRows<Row>(navigation: ScreenNavigation, find: () => Promise<Row[]>) {
  const [rows, setRows] = useState<Row[]>();
  const [hasFailed, setFailed] = useState(false);
  const { run } = useRequest(find, {
    toast: false,
    throttleInterval: 0,
    onSuccess: (found) => {
      setRows(found ?? []);
      setFailed(false);
    },
    onError: () => setFailed(true),
  });
  const load = () => {
    setFailed(false);
    void run();
  };
  useShown(navigation, load);
  return { rows, hasFailed: hasFailed && !rows, load };
}
