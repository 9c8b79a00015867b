import { useState } from 'react';
import { draftOf } from '#/documents/documentStore';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { WholesaleClient } from '#/services/partners/partners';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type ClientHeader, ClientPreselect } from '#/trade/wholesale/ClientPreselect';
import { resumeSale } from '#/trade/wholesale/sale/resumeSale';
import { wholesaleOutSlice } from '#/trade/wholesale/sale/saleDraft';
import { useWholesaleStorehouses } from '#/trade/wholesale/useWholesaleStorehouses';

/** Replaces the unfinished sale with a new one. */
function begin(header: ClientHeader): void {
  const { userName } = getSession().user;
  const { initialState } = wholesaleOutSlice;
  const order = { ...initialState.order, ...header, orderCreator: userName, orderAuditor: userName };
  draftOf(wholesaleOutSlice).set({ ...initialState, order });
  resumeSale(order);
}

function SalePreselect() {
  const branchNum = useSession(({ user }) => user.branchNum);
  const [client, setClient] = useState<WholesaleClient>();
  const storehouses = useWholesaleStorehouses(branchNum);
  return (
    <ClientPreselect
      client={client}
      onClient={setClient}
      storehouses={storehouses}
      onStart={begin}
      unfinished={{ slice: wholesaleOutSlice, goOn: ({ order }) => resumeSale(order) }}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-out/preselect',
  component: SalePreselect,
  options: { title: $t({ defaultMessage: '批发销售' }) },
});
