import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { Toast } from '#/components/overlay/Toast';
import { once } from '#/documents/takeOnce';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { updateUnionUserPassword } from '#/services/user/userCenterService';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { newPasswordRows, oldPasswordRow } from '#/trade/user/passwordRows';

/** After a lost reply the new password may already be valid. */
const changePassword = once(
  (sent: { phone: string; password: string; new_password: string }) =>
    updateUnionUserPassword({ ...sent, login_type: 'PASSWORD' }),
  ({ phone, new_password }) =>
    updateUnionUserPassword({ phone, login_type: 'PASSWORD', password: new_password, new_password }).then(() => true),
);

/** Changes the password of a user who knows the old one. The user stays signed in. */
function UpdatePassword({ navigation }: ScreenProps) {
  const [draft, setDraft] = useState({ old: '', password: '', repeated: '' });
  const { run: save } = useRequest(changePassword, {
    onSuccess() {
      Toast.success($t({ defaultMessage: '修改成功' }));
      navigation.goBack();
    },
  });
  const submit = () => {
    const { phone } = getSession().unionUser;
    void save({ password: draft.old, new_password: draft.password, phone });
  };
  return (
    <PasswordForm
      draft={draft}
      setDraft={setDraft}
      onSubmit={submit}
      groups={[
        {
          rows: [oldPasswordRow({ maxLength: 20 }), ...newPasswordRows({ maxLength: 20, explained: true })],
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'homepage/update-password',
  component: UpdatePassword,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
