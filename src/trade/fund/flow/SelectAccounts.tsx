import { pickFundAccounts } from '#/components/picker/pickers';
import { usePicker } from '#/components/picker/usePicker';
import { StoreName } from '#/components/text/StoreName';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

interface Props {
  /** Ids of the accounts, with their names as labels. */
  value: readonly Option[];
  onChange: (accounts: Option[]) => void;
  multiple?: boolean;
  /** The accounts to choose from. */
  data?: readonly { id: string; name: string }[];
}

/** The accounts of a green bar. A press lets the user choose others. */
export function SelectAccounts({ value, onChange, multiple, data = [] }: Props) {
  const pick = usePicker(pickFundAccounts, (accounts) =>
    onChange(accounts.map(({ accountId, accountName }) => ({ value: accountId, label: accountName }))),
  );
  const open = () =>
    pick({
      accounts: value.map((account) => ({ accountName: account.label, accountId: account.value })),
      data: data.map(({ id, name }) => ({ accountName: name, accountId: id })),
      multiple,
    });
  const names = value.map(({ label }) => label).join(',') || '---';
  return (
    <StoreName label={$t({ defaultMessage: '资金账户选择' })} onPress={() => void open()}>
      {value.length > 2 ? $t({ defaultMessage: '多个资金账户' }) : names}
    </StoreName>
  );
}
