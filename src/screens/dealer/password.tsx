import { useState } from 'react';
import { shownRow } from '#/components/form/shownRow';
import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { once } from '#/documents/takeOnce';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { newPasswordRows } from '#/trade/user/passwordRows';
import { updateClientPassword } from '#/trade/wholesale/wholesaleService';

/** After a lost reply the new password may already be valid. */
const changePassword = once(updateClientPassword, (sent) =>
  updateClientPassword({ ...sent, oldPassWord: sent.newPassWord }).then(() => true),
);

/** Changes the password of a wholesale client's user, who stays signed in. */
function Password() {
  const { userId, userCode, userName } = getSession().user;
  const [draft, setDraft] = useState({ old: '', password: '', repeated: '' });
  const { run: save } = useRequest(changePassword, {
    toast: $t({ defaultMessage: '提交中' }),
    onSuccess: () => Toast.success($t({ defaultMessage: '保存成功' })),
  });
  const submit = async () => {
    const title = $t({ defaultMessage: '修改密码' });
    if (!(await confirm($t({ defaultMessage: '请确认是否修改密码?' }), { title }))) return;
    void save({ isappUser: false, wholesaleUserId: userId, oldPassWord: draft.old, newPassWord: draft.password });
  };
  return (
    <PasswordForm
      draft={draft}
      setDraft={setDraft}
      onSubmit={() => void submit()}
      groups={[
        {
          rows: [
            shownRow($t({ defaultMessage: '用户名' }), userCode),
            shownRow($t({ defaultMessage: '显示姓名' }), userName),
            {
              type: 'text',
              title: $t({ defaultMessage: '旧密码' }),
              placeholder: $t({ defaultMessage: '输入旧密码' }),
              field: 'old',
              masked: 'current',
            },
            ...newPasswordRows(),
          ],
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'dealer/password',
  component: Password,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
