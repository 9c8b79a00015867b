import { List } from '#/components/List';
import { Modal } from '#/components/Modal';
import { Toast } from '#/components/Toast';
import { useRequest } from '#/components/useRequest';
import { CodeItem } from '#/screens/user/CodeItem';
import { PhoneItem } from '#/screens/user/IdentityItems';
import { NewPassword } from '#/screens/user/NewPassword';
import { PasswordForm } from '#/screens/user/PasswordForm';
import { useFields } from '#/screens/user/useFields';
import { getEnv } from '#/services/appEnvironment';
import { hasFreePhones } from '#/services/bookLists';
import { $t } from '#/services/intl';
import { defineScreen, type ScreenProps } from '#/services/screenDefinition';
import { updateUnionUserPassword } from '#/services/userCenterService';

const initial = { phone: '', password: '', repeated: '', code: '' };

/** A new password for whoever can't sign in but has the phone of the account. */
function UpdatePassword({ navigation }: ScreenProps) {
  const { fields, field } = useFields(initial);
  const { phone, password, repeated, code } = fields;

  const { run: save } = useRequest(updateUnionUserPassword, {
    onSuccess() {
      Toast.success($t({ defaultMessage: '修改成功' }), 3, undefined, false);
      navigation.navigate('launch');
    },
  });
  const submit = () => {
    if (password !== repeated) Modal.error($t({ defaultMessage: '两次密码输入不同' }));
    else void save({ login_type: 'SMS', code, new_password: password, phone });
  };

  return (
    <PasswordForm disabled={!phone || !password || !code} onSubmit={submit}>
      <List>
        <PhoneItem {...field('phone')} />
        <NewPassword field={field} maxLength={20} explained />
        <CodeItem phone={phone} anyPhone={hasFreePhones(getEnv().bookCode)} {...field('code')} />
      </List>
    </PasswordForm>
  );
}

export const StackScreen = defineScreen({
  name: 'user/update-user-center-password',
  component: UpdatePassword,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
