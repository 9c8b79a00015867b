import { createSearchPicker } from '#/components/picker/searchPickers';
import { type AccountBank, getAccounts } from '#/services/fund/accounts';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { $t } from '#/services/text/intl';

/** Chooses the head office's account that receives the money. */
const SelectAccount = createSearchPicker<AccountBank>({
  fetch: ({ keywords }) => getAccounts({ branchNum: HEAD_OFFICE, queryField: keywords }),
  // One answer holds all accounts.
  limit: 10_000,
  delay: 1000,
  keyOf: ({ accountBankNum }) => accountBankNum,
  renderItem: ({ accountBankName }) => accountBankName,
});

export const StackScreen = defineScreen({
  name: 'vio/transfer-money/select-account',
  component: SelectAccount,
  options: { title: $t({ defaultMessage: '选择转入账户' }) },
});
