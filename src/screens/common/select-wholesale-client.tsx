import { createSearchChooser } from '#/components/picker/searchPickers';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type ClientRecord, getChildPOSClient } from '#/trade/dealer/dealerService';

export interface Params {
  parentClient?: string;
}

/** The clients that the signed-in one answers for. */
const family = () => {
  const { whsClientList = [], storedClientFid } = getSession().user;
  return [...whsClientList.map(({ clientFid }) => clientFid), ...(storedClientFid ? [storedClientFid] : [])];
};

const SelectClient = createSearchChooser<ClientRecord, Params>({
  fetch: async ({ keywords }, { parentClient }) => {
    const clients = await getChildPOSClient({ parentClient, parentClientFids: family(), keywords });
    return clients.filter(({ clientName }) => clientName.includes(keywords));
  },
  keyOf: ({ clientFid }) => clientFid,
  renderItem: ({ clientName }) => clientName,
  limit: 10_000,
});

export const StackScreen = defineScreen({
  name: 'common/select-wholesale-client',
  component: SelectClient,
  options: { title: $t({ defaultMessage: '批发选择客户' }) },
});
