import { useEffect } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import type { TakenOut } from '#/documents/takeOut';
import { useTakenOut } from '#/documents/useTakenOut';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';

interface Options<Row> {
  take: (row: Row) => Promise<TakenOut<unknown>>;
  /** Leads to the document's screen. */
  show: (row: Row) => void;
}

/** For lists: opens a saved document on the screens of the draft. Back on the list, the draft is what it was. */
export function useOpenDocument<Row>(navigation: ScreenNavigation, { take, show }: Options<Row>): (row: Row) => void {
  const { keep, giveBack } = useTakenOut();
  useEffect(() => navigation.addListener('focus', giveBack), [navigation, giveBack]);
  const { run } = useRequest(
    async (row: Row) => {
      await keep(take(row));
      return row;
    },
    { onSuccess: show },
  );
  return (row) => void run(row);
}
