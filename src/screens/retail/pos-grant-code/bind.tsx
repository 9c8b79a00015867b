import { useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { FormPage } from '#/components/form/FormPage';
import { useRequest } from '#/components/hooks/useRequest';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mayBindAccounts } from '#/trade/till/account/accountRights';
import { authorizeCodeLoginNew } from '#/trade/till/account/authorizeCodeService';
import { showBoundUsers } from '#/trade/till/account/showBoundUsers';

/** Binds a cashier's account to the user, who has to know its password. */
function BindFrontUser({ navigation }: ScreenProps) {
  const [draft, setDraft] = useState({ user_code: '', password: '' });
  const { run: bind } = useRequest(authorizeCodeLoginNew, {
    onSuccess() {
      Toast.success($t({ defaultMessage: '绑定成功' }), 1);
      showBoundUsers(navigation);
    },
  });
  const submit = () => {
    if (!draft.user_code) Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '请输入前台用户' }));
    else if (!draft.password) Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '请输入前台密码' }));
    else void bind(draft);
  };
  return (
    <FormPage
      draft={draft}
      onChange={setDraft}
      groups={[
        {
          rows: [
            {
              type: 'text',
              title: $t({ defaultMessage: '前台用户' }),
              placeholder: $t({ defaultMessage: '输入用户' }),
              field: 'user_code',
              asTyped: true,
            },
            {
              type: 'text',
              title: $t({ defaultMessage: '前台密码' }),
              placeholder: $t({ defaultMessage: '输入密码' }),
              field: 'password',
              masked: 'foreign',
            },
          ],
        },
      ]}
    >
      <ConfirmFooter disabled={!mayBindAccounts()} onPress={submit}>
        {$t({ defaultMessage: '生成授权码' })}
      </ConfirmFooter>
    </FormPage>
  );
}

export const StackScreen = defineScreen({
  name: 'retail/pos-grant-code/bind',
  component: BindFrontUser,
  options: { title: $t({ defaultMessage: '绑定前台用户' }) },
});
