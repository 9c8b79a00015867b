import { useState } from 'react';
import { Modal } from '#/components/overlay/Modal';
import { PickItem } from '#/components/picker/PickItem';
import { pickSale } from '#/components/picker/pickers';
import { draftOf } from '#/documents/documentStore';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { WholesaleClient } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';
import { type ClientHeader, ClientPreselect } from '#/trade/wholesale/ClientPreselect';
import { claimSlice, type WhsInnerOrder } from '#/trade/wholesale/claim/claimDraft';
import { claimOfSale, newClaim } from '#/trade/wholesale/claim/newClaim';
import { readFindableSale } from '#/trade/wholesale/sale/saleKind';

const draft = draftOf(claimSlice);

/** Opens the lines of the chosen sale, or the search for goods without one. */
const goOn = ({ wholesaleOrderFid }: WhsInnerOrder): void =>
  wholesaleOrderFid ? navigate('whs/wholesale-inner/create') : navigate('whs/wholesale-inner/goods');

function ClaimPreselect() {
  const [client, setClient] = useState<WholesaleClient>();
  const [saleFid, setSale] = useState('');

  const begin = async (header: ClientHeader) => {
    draft.set(saleFid ? claimOfSale(header, await readFindableSale(saleFid)) : newClaim(header));
    goOn(draft.get().order);
  };
  const chooseSale = async () => {
    if (client) return pickSale({ clientFid: client.clientFid, value: saleFid });
    Modal.error($t({ defaultMessage: '请选择客户' }));
  };

  return (
    <ClientPreselect
      client={client}
      onClient={(chosen) => {
        setClient(chosen);
        setSale('');
      }}
      onStart={begin}
      unfinished={{ slice: claimSlice, goOn: ({ order }) => goOn(order) }}
      about={saleFid}
    >
      <PickItem title={$t({ defaultMessage: '批发销售单' })} extra={saleFid} pick={chooseSale} onChange={setSale} />
    </ClientPreselect>
  );
}

export const StackScreen = defineScreen({
  name: 'whs/wholesale-inner/preselect',
  component: ClaimPreselect,
  options: { title: $t({ defaultMessage: '售后申请' }) },
});
