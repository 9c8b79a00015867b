import { List } from '#/components/List';
import { Modal } from '#/components/Modal';
import { Toast } from '#/components/Toast';
import { useRequest } from '#/components/useRequest';
import { NewPassword } from '#/screens/user/NewPassword';
import { PasswordForm } from '#/screens/user/PasswordForm';
import { PasswordItem } from '#/screens/user/PasswordItem';
import { useFields } from '#/screens/user/useFields';
import { $t } from '#/services/intl';
import { defineScreen, type ScreenProps } from '#/services/screenDefinition';
import { getSession } from '#/services/session/session';
import { updateUnionUserPassword } from '#/services/userCenterService';

const initial = { old: '', password: '', repeated: '' };

/** A new password for whoever knows the old one. They stay signed in. */
function UpdatePassword({ navigation }: ScreenProps) {
  const { fields, field } = useFields(initial);
  const { old, password, repeated } = fields;

  const { run: save } = useRequest(updateUnionUserPassword, {
    onSuccess() {
      Toast.success($t({ defaultMessage: '修改成功' }));
      navigation.goBack();
    },
  });
  const submit = () => {
    if (password !== repeated) return Modal.error($t({ defaultMessage: '两次密码输入不同' }));
    const { phone } = getSession().unionUser;
    void save({ login_type: 'PASSWORD', password: old, new_password: password, phone });
  };

  return (
    <PasswordForm disabled={!old || !password || !repeated} onSubmit={submit}>
      <List>
        <PasswordItem
          current
          title={$t({ defaultMessage: '原密码' })}
          placeholder={$t({ defaultMessage: '输入原密码' })}
          maxLength={20}
          {...field('old')}
        />
        <NewPassword field={field} maxLength={20} explained />
      </List>
    </PasswordForm>
  );
}

export const StackScreen = defineScreen({
  name: 'homepage/update-password',
  component: UpdatePassword,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
