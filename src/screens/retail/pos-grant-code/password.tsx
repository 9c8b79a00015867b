import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { Toast } from '#/components/overlay/Toast';
import { once } from '#/documents/takeOnce';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mayBindAccounts } from '#/trade/till/account/accountRights';
import { authorizeCodeUpdatePasswordNew, type BoundFrontUser } from '#/trade/till/account/authorizeCodeService';
import { showBoundUsers } from '#/trade/till/account/showBoundUsers';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { newPasswordRows, oldPasswordRow } from '#/trade/user/passwordRows';

export interface Params {
  bindUser: BoundFrontUser;
}

/** After a lost reply the new password may already be valid. */
const changePassword = once(authorizeCodeUpdatePasswordNew, (sent) =>
  authorizeCodeUpdatePasswordNew({ ...sent, old_password: sent.new_password }).then(() => true),
);

/** Changes the password of a cashier's account. The user has to know the old one. */
function TillPassword({ navigation, route }: ScreenProps<Params>) {
  const { app_user_num } = route.params.bindUser;
  const [draft, setDraft] = useState({ old: '', password: '', repeated: '' });
  const { run: save } = useRequest(changePassword, {
    onSuccess() {
      Toast.success($t({ defaultMessage: '修改成功' }), 1);
      showBoundUsers(navigation);
    },
  });
  return (
    <PasswordForm
      draft={draft}
      setDraft={setDraft}
      isComplete={mayBindAccounts() && Object.values(draft).every(Boolean)}
      onSubmit={() => void save({ app_user_num, old_password: draft.old, new_password: draft.password })}
      groups={[
        {
          rows: [oldPasswordRow({ isForeign: true }), ...newPasswordRows({ maxLength: 20, isForeign: true })],
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-grant-code/password',
  component: TillPassword,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
