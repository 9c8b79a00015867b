import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { Toast } from '#/components/overlay/Toast';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { CodeItem } from '#/screens/user/CodeItem';
import { NameItem, PhoneItem } from '#/screens/user/IdentityItems';
import { messageOf } from '#/services/http/reply';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getEnv } from '#/services/platform/appEnvironment';
import { LogoutReason, logout } from '#/services/session/appActions';
import { dispatch, getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { updateCompanyPassword } from '#/services/user/userCenterService';
import { NewPassword } from '#/trade/user/NewPassword';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { useFields } from '#/trade/user/useFields';

/** A new password for a signed-in user who has the phone of the account, but not the old password. */
function UpdatePassword() {
  const { bookCode } = getEnv();
  const { name = '', phone: ownPhone = '' } = getSession().unionUser;
  const { fields, field } = useFields({ username: name, phone: ownPhone, password: '', repeated: '', code: '' });
  const { username, phone, password, code } = fields;

  const { run: save } = useRequest(updateCompanyPassword, {
    onSuccess: () =>
      void Toast.success($t({ defaultMessage: '修改成功' }), 1, () => dispatch(logout(LogoutReason.dealer))),
    onError: (error) => void Toast.fail(messageOf(error), 2, undefined, false),
  });
  const submit = () => {
    void save({ company_id: bookCode, new_password: password, phone, username, vertify_code: code });
  };

  return (
    <PasswordForm
      fields={fields}
      bookCode={bookCode}
      disabled={!Object.values(fields).every(Boolean)}
      onSubmit={submit}
    >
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
