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

/** The fields of a new document that follow from the chosen client and storehouse. */
export interface ClientHeader {
  branchNum: number;
  clientFid: string;
  clientName: string;
  regionNum: number | undefined;
  /** The client's salesman, or the user if the client has none. */
  orderSeller: string;
  /** 0 for documents without a storehouse. */
  storehouseNum: number;
  storehouseName: string;
}

interface Props<State> {
  client: WholesaleClient | undefined;
  onClient: (client: WholesaleClient) => void;
  /** Left out for documents without a storehouse. */
  storehouses?: ReturnType<typeof useWholesaleStorehouses>;
  /** More rows, below client and storehouse. */
  children?: ReactNode;
  /** Whether the rows in `children` are filled in. */
  isComplete?: boolean;
  /** Creates the new document and opens its first screen. An error is shown, and the form stays open. */
  onStart: (header: ClientHeader) => void | Promise<void>;
  unfinished: Unfinished<State>;
  /** The number of the chosen sale, if any. */
  about?: string;
}

/** The first screen of a new document for a wholesale client. It also offers to continue the unfinished one. */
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
