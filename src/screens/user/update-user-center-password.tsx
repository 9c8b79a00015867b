import { useRequest } from '#/components/hooks/useRequest';
import { List } from '#/components/list/List';
import { Toast } from '#/components/overlay/Toast';
import { CodeItem } from '#/screens/user/CodeItem';
import { PhoneItem } from '#/screens/user/IdentityItems';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getEnv } from '#/services/platform/appEnvironment';
import { hasFreePhones } from '#/services/platform/bookLists';
import { $t } from '#/services/text/intl';
import { updateUnionUserPassword } from '#/services/user/userCenterService';
import { NewPassword } from '#/trade/user/NewPassword';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { useFields } from '#/trade/user/useFields';

const initial = { phone: '', password: '', repeated: '', code: '' };

/** A new password for whoever can't sign in but has the phone of the account. */
function UpdatePassword({ navigation }: ScreenProps) {
  const { fields, field } = useFields(initial);
  const { phone, password, code } = fields;

  const { run: save } = useRequest(updateUnionUserPassword, {
    onSuccess() {
      Toast.success($t({ defaultMessage: '修改成功' }), 3, undefined, false);
      navigation.navigate('launch');
    },
  });
  const submit = () => {
    void save({ login_type: 'SMS', code, new_password: password, phone });
  };

  return (
    <PasswordForm fields={fields} disabled={!phone || !password || !code} onSubmit={submit}>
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
