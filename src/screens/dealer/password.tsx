import { useRequest } from '#/components/hooks/useRequest';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { PasswordItem } from '#/trade/user/PasswordItem';
import { useFields } from '#/trade/user/useFields';
import { updateClientPassword } from '#/trade/wholesale/wholesaleService';

const initial = { old: '', password: '', repeated: '' };

/** A new password for a wholesale client's user, who stays signed in. */
function Password() {
  const { userId, userCode, userName } = getSession().user;
  const { fields, field } = useFields(initial);
  const { old, password, repeated } = fields;
  const { run: save } = useRequest(updateClientPassword, {
    toast: $t({ defaultMessage: '提交中' }),
    onSuccess: () => Toast.success($t({ defaultMessage: '保存成功' })),
  });
  const submit = async () => {
    const title = $t({ defaultMessage: '修改密码' });
    if (!(await confirm($t({ defaultMessage: '请确认是否修改密码?' }), { title }))) return;
    void save({ isappUser: false, wholesaleUserId: userId, oldPassWord: old, newPassWord: password });
  };
  return (
    <PasswordForm fields={fields} disabled={!old || !password || !repeated} onSubmit={() => void submit()}>
      <List>
        <ListItem title={$t({ defaultMessage: '用户名' })} extra={userCode} />
        <ListItem title={$t({ defaultMessage: '显示姓名' })} extra={userName} />
        <PasswordItem
          current
          title={$t({ defaultMessage: '旧密码' })}
          placeholder={$t({ defaultMessage: '输入旧密码' })}
          {...field('old')}
        />
        <PasswordItem
          title={$t({ defaultMessage: '新密码' })}
          placeholder={$t({ defaultMessage: '输入新密码' })}
          {...field('password')}
        />
        <PasswordItem
          title={$t({ defaultMessage: '确认密码' })}
          placeholder={$t({ defaultMessage: '确认密码' })}
          {...field('repeated')}
        />
      </List>
    </PasswordForm>
  );
}

export const StackScreen = defineScreen({
  name: 'dealer/password',
  component: Password,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
