import { createSearchChooser } from '#/components/picker/searchPickers';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { ClientRecord } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { findOutlets } from '#/trade/wholesale/portal/dealerService';

export interface Params {
  parentClient?: string;
}

const SelectClient = createSearchChooser<ClientRecord, Params>({
  fetch: ({ keywords }, { parentClient }) => findOutlets({ parentClient, keywords }),
  keyOf: ({ clientFid }) => clientFid,
  renderItem: ({ clientName }) => clientName,
  limit: 10_000,
});

export const StackScreen = defineScreen({
  name: 'common/select-wholesale-client',
  component: SelectClient,
  options: { title: $t({ defaultMessage: '批发选择客户' }) },
});
