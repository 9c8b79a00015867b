import { useState } from 'react';
import { draftOf } from '#/documents/documentStore';
import { navigate } from '#/services/navigation/rootNavigation';
import { THE_DRAFT } from '#/services/navigation/routes';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import type { WholesaleClient } from '#/services/partners/partners';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type ClientHeader, ClientPreselect } from '#/trade/wholesale/ClientPreselect';
import { wholesaleBackSlice } from '#/trade/wholesale/return/wholesaleReturn';
import { useWholesaleStorehouses } from '#/trade/wholesale/useWholesaleStorehouses';

export interface Params {
  /** The storehouse that is chosen first. */
  defaultStorehouseNum?: number;
}

const openGoods = () => navigate('whs/wholesale-back/goods', THE_DRAFT);

/** Replaces the unfinished return with a new one. */
function begin(header: ClientHeader): void {
  const { userName } = getSession().user;
  const { initialState } = wholesaleBackSlice;
  const order = { ...initialState.order, ...header, orderCreator: userName, orderAuditor: userName };
  draftOf(wholesaleBackSlice).set({ order });
  openGoods();
}

function ReturnPreselect({ route }: ScreenProps<Params>) {
  const { defaultStorehouseNum = 0 } = route.params ?? {};
  const branchNum = useSession(({ user }) => user.branchNum);
  const [client, setClient] = useState<WholesaleClient>();
  const storehouses = useWholesaleStorehouses(branchNum, defaultStorehouseNum);
  return (
    <ClientPreselect
      client={client}
      onClient={setClient}
      storehouses={storehouses}
      onStart={begin}
      unfinished={{ slice: wholesaleBackSlice, goOn: openGoods }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'whs/wholesale-back/preselect',
  component: ReturnPreselect,
  options: { title: $t({ defaultMessage: '批发退货' }) },
});
