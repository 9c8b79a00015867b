import { type ReactNode, useState } from 'react';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { DraftFence } from '#/documents/DraftFence';
import { lacksDocument } from '#/documents/openDocument';
import { refusalOf } from '#/trade/tiles/screenRights';

export { DraftFence, lacksDocument, refusalOf };

/** Shows a screen to users who have its right. */
export function Admitted({ route, children }: { route: string; children: ReactNode }) {
  const [reason] = useState(() => refusalOf(route));
  if (reason === undefined) return children;
  return (
    <Page>
      <NoData text={reason} />
    </Page>
  );
}
