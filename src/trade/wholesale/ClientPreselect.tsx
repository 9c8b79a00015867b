import type { ReactNode } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { PickItem } from '#/components/picker/PickItem';
import { pickClient } from '#/components/picker/pickers';
import { SelectStorehouses } from '#/components/picker/SelectStorehouses';
import { HeaderForm } from '#/documents/HeaderForm';
import type { Unfinished } from '#/documents/unfinished';
import type { WholesaleClient } from '#/services/partners/partners';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { useWholesaleStorehouses } from '#/trade/wholesale/useWholesaleStorehouses';

/** What a new document takes from the client and the storehouse that were chosen for it. */
export interface ClientHeader {
  branchNum: number;
  clientFid: string;
  clientName: string;
  regionNum: number | undefined;
  /** The salesman who looks after the client, or else the user. */
  orderSeller: string;
  /** 0 where the document has no storehouse. */
  storehouseNum: number;
  storehouseName: string;
}

interface Props<State> {
  client: WholesaleClient | undefined;
  onClient: (client: WholesaleClient) => void;
  /** Left out where the document has none. */
  storehouses?: ReturnType<typeof useWholesaleStorehouses>;
  /** More rows, below those two. */
  children?: ReactNode;
  /** Whether those rows are filled in. */
  isComplete?: boolean;
  /** Makes the new document and opens its first screen. What it throws is shown, and the form stays. */
  onStart: (header: ClientHeader) => void | Promise<void>;
  unfinished: Unfinished<State>;
  /** The number of the sale that was chosen, if any. */
  about?: string;
}

/** Where a document for a wholesale client begins, or the unfinished one goes on. */
export function ClientPreselect<State>(props: Props<State>) {
  const { client, onClient, storehouses, children, isComplete = true, onStart, unfinished, about } = props;
  const storehouse = storehouses?.chosen;
  const { run: start } = useRequest(async () => {
    if (!client) return;
    const { branchNum, userName } = getSession().user;
    await onStart({
      branchNum,
      clientFid: client.clientFid,
      clientName: client.clientName,
      regionNum: client.regionNum,
      orderSeller: client.clientEmployeeName || userName,
      storehouseNum: storehouse?.storehouseNum ?? 0,
      storehouseName: storehouse?.storehouseName ?? '',
    });
  });

  return (
    <HeaderForm
      isComplete={!!client && (!storehouses || !!storehouse) && isComplete}
      onStart={() => void start()}
      unfinished={unfinished}
      about={about}
    >
      <PickItem
        title={$t({ defaultMessage: '客户' })}
        extra={client?.clientName}
        pick={() => pickClient()}
        onChange={onClient}
      />
      {storehouses && <SelectStorehouses title={$t({ defaultMessage: '仓库' })} {...storehouses.picker} />}
      {children}
    </HeaderForm>
  );
}
