import { createSearchChooser } from '#/components/picker/searchPickers';
import { type FundSettlementUnit, getSettlementUnit } from '#/services/fund/fundAccountService';
import { where } from '#/services/fund/fundQuery';
import { defineScreen } from '#/services/navigation/screenDefinition';
import type { UnionUser } from '#/services/session/unionUser';
import { $t } from '#/services/text/intl';

export interface Params {
  unionUser?: UnionUser;
}

const SettlementUnit = createSearchChooser<FundSettlementUnit, Params>({
  fetch: ({ page, limit, keywords }, { unionUser }) =>
    getSettlementUnit({
      page,
      size: limit,
      query_dtos: [where('name', 'LIKE', keywords), where('group_id', 'EQUAL', unionUser?.group?.group_id)],
    }),
  keyOf: ({ id }) => id,
  renderItem: ({ name }) => name,
});

export const StackScreen = defineScreen({
  name: 'common/settlement-unit',
  component: SettlementUnit,
  options: { title: $t({ defaultMessage: '选择往来单位' }) },
});
