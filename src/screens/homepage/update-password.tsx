import { useRequest } from '#/components/hooks/useRequest';
import { List } from '#/components/list/List';
import { Toast } from '#/components/overlay/Toast';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { updateUnionUserPassword } from '#/services/user/userCenterService';
import { NewPassword } from '#/trade/user/NewPassword';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { PasswordItem } from '#/trade/user/PasswordItem';
import { useFields } from '#/trade/user/useFields';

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
    const { phone } = getSession().unionUser;
    void save({ login_type: 'PASSWORD', password: old, new_password: password, phone });
  };

  return (
    <PasswordForm fields={fields} disabled={!old || !password || !repeated} onSubmit={submit}>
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
