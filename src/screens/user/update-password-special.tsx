import { useState } from 'react';
import { shownRow } from '#/components/form/shownRow';
import { useRequest } from '#/components/hooks/useRequest';
import { Toast } from '#/components/overlay/Toast';
import { CodeItem } from '#/screens/user/CodeItem';
import { messageOf } from '#/services/http/reply';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getEnv } from '#/services/platform/appEnvironment';
import { LogoutReason, logout } from '#/services/session/appActions';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { updateCompanyPassword } from '#/services/user/userCenterService';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { newPasswordRows, phoneRow, userNameRow } from '#/trade/user/passwordRows';

/** Sets a new password for a signed-in user who has the phone of the account, but not the old password. */
function UpdatePassword() {
  const { bookCode } = getEnv();
  const { name = '', phone: ownPhone = '' } = getSession().unionUser;
  const [draft, setDraft] = useState({ username: name, phone: ownPhone, password: '', repeated: '', code: '' });
  const { username, phone, password, code } = draft;
  const { run: save } = useRequest(updateCompanyPassword, {
    onSuccess: () =>
      void Toast.success($t({ defaultMessage: '修改成功' }), 1, () => dispatch(logout(LogoutReason.dealer))),
    onError: (error) => void Toast.fail(messageOf(error), 2, undefined, false),
  });
  return (
    <PasswordForm
      draft={draft}
      setDraft={setDraft}
      bookCode={bookCode}
      onSubmit={() => void save({ company_id: bookCode, new_password: password, phone, username, vertify_code: code })}
      groups={[
        { rows: [shownRow($t({ defaultMessage: '账套号' }), bookCode), userNameRow('username'), phoneRow('phone')] },
        {
          rows: newPasswordRows({ maxLength: 15 }),
          below: (
            <CodeItem
              phone={phone}
              value={code}
              onChangeText={(text) => setDraft((held) => ({ ...held, code: text }))}
            />
          ),
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'user/update-password-special',
  component: UpdatePassword,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
