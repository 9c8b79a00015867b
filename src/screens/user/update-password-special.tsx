import { InputItem } from '#/components/InputItem';
import { List } from '#/components/List';
import { Modal } from '#/components/Modal';
import { Toast } from '#/components/Toast';
import { useRequest } from '#/components/useRequest';
import { WhiteSpace } from '#/components/WhiteSpace';
import { CodeItem } from '#/screens/user/CodeItem';
import { NameItem, PhoneItem } from '#/screens/user/IdentityItems';
import { NewPassword } from '#/screens/user/NewPassword';
import { PasswordForm } from '#/screens/user/PasswordForm';
import { useFields } from '#/screens/user/useFields';
import { getEnv } from '#/services/appEnvironment';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';
import { LogoutReason, logout } from '#/services/session/appActions';
import { dispatch, getSession } from '#/services/session/session';
import { updatePassword } from '#/services/userCenterService';

/** A new password for a signed-in user who has the phone of the account, but not the old password. */
function UpdatePassword() {
  const { bookCode } = getEnv();
  const { name = '', phone: ownPhone = '' } = getSession().unionUser;
  const { fields, field } = useFields({ username: name, phone: ownPhone, password: '', repeated: '', code: '' });
  const { username, phone, password, repeated, code } = fields;

  const { run: save } = useRequest(updatePassword, {
    onSuccess: () =>
      void Toast.success($t({ defaultMessage: '修改成功' }), 1, () => dispatch(logout(LogoutReason.dealer))),
    onError: (error) => void Toast.fail(messageOf(error), 2, undefined, false),
  });
  const submit = () => {
    if (!/^\d+$/.test(bookCode)) Modal.error($t({ defaultMessage: '账套号必须为数字' }));
    else if (password !== repeated) Modal.error($t({ defaultMessage: '两次密码输入不同' }));
    else void save({ company_id: bookCode, new_password: password, phone, username, vertify_code: code });
  };

  return (
    <PasswordForm disabled={!Object.values(fields).every(Boolean)} onSubmit={submit}>
      <List>
        <InputItem title={$t({ defaultMessage: '账套号' })} value={bookCode} editable={false} />
        <NameItem {...field('username')} />
        <PhoneItem {...field('phone')} />
      </List>
      <WhiteSpace />
      <List>
        <NewPassword field={field} maxLength={15} />
        <CodeItem phone={phone} {...field('code')} />
      </List>
    </PasswordForm>
  );
}

export const StackScreen = defineScreen({
  name: 'user/update-password-special',
  component: UpdatePassword,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
