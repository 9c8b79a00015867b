import { pickOptions } from '#/components/picker/pickers';
import { getAccounts } from '#/services/fund/accounts';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

async function accountOptions(): Promise<Option<number>[]> {
  const accounts = await getAccounts({});
  return accounts.map(({ accountBankNum, accountBankName }) => ({ value: accountBankNum, label: accountBankName }));
}

/** The filter by accounts of the company. */
export const accountField = () => ({
  key: 'banks' as const,
  type: 'multi-select' as const,
  label: $t({ defaultMessage: '现金银行' }),
  group: ({ banks }: { banks?: readonly Option<number>[] }) =>
    pickOptions({ title: $t({ defaultMessage: '现金银行' }), value: banks, fetch: accountOptions }),
});
