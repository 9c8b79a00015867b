import { type ReactNode, useState } from 'react';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { refusal } from '#/services/rights/may';
import { rightFor } from '#/trade/tiles/screenRights';

/** Why the user may not see a screen, whatever has led there; nothing when they may. */
export const refusalOf = (route: string): string | undefined => refusal(rightFor(route));

/** Shows a screen to those who hold its right. */
export function Admitted({ route, children }: { route: string; children: ReactNode }) {
  const [reason] = useState(() => refusalOf(route));
  if (reason === undefined) return children;
  return (
    <Page>
      <NoData text={reason} />
    </Page>
  );
}
