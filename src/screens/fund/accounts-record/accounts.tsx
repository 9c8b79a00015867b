import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useSelection } from '#/components/hooks/useSelection';
import { Modal } from '#/components/overlay/Modal';
import { ChoicePage } from '#/components/picker/ChoicePage';
import type { ChosenAccount } from '#/components/picker/pickers';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  /** The chosen accounts. They stay chosen even if they are no longer offered. */
  accounts: ChosenAccount[];
  /** The offered accounts. */
  data: ChosenAccount[];
  multiple?: boolean;
  onChange: (accounts: ChosenAccount[]) => void;
}

function ChooseAccounts({ navigation, route }: ScreenProps<Params>) {
  const { accounts, data, multiple = false, onChange } = route.params;
  const chosen = useSelection(accounts, ({ accountId }) => accountId, multiple);
  const confirm = () => {
    if (!chosen.items.length) {
      Modal.error($t({ defaultMessage: '请选择资金账户' }));
      return;
    }
    closeScreen(navigation, route);
    onChange(chosen.items);
  };
  return (
    <ChoicePage
      searches={false}
      data={data}
      keyExtractor={({ accountId }) => accountId}
      labelExtractor={({ accountName }) => accountName}
      filter={() => true}
      multiple={multiple}
      isChosen={chosen.has}
      onPress={chosen.press}
      footer={() => <ConfirmFooter onPress={confirm} />}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'fund/accounts-record/accounts',
  component: ChooseAccounts,
  options: { title: $t({ defaultMessage: '资金账户选择' }) },
});
