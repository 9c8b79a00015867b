import { createSearchPicker } from '#/components/picker/searchPickers';
import { paging } from '#/services/http/paging';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { type ClientQuery, getClients, type WholesaleClient } from '#/services/partners/partners';
import { wholesalerRegions } from '#/services/partners/regions';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';

export interface Params {
  /** Further filters, which replace the usual ones of the same name. */
  params?: ClientQuery;
}

const SelectClient = createSearchPicker<WholesaleClient, Params>({
  fetch: ({ page, limit, keywords }, { params }) =>
    getClients({
      ...paging(page, limit),
      queryField: keywords,
      branchNum: getSession().user.branchNum,
      regionNums: wholesalerRegions(),
      ...params,
    }),
  keyOf: ({ clientFid }) => clientFid,
  renderItem: ({ clientName, clientPhone }) => joined(' | ', clientName, clientPhone),
});

export const StackScreen = defineScreen({
  name: 'common/select-client',
  component: SelectClient,
  options: { title: $t({ defaultMessage: '选择客户' }) },
});
