import { useState } from 'react';
import { SMSCode } from '#/components/button/SMSCode';
import { shownRow } from '#/components/form/shownRow';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { Toast } from '#/components/overlay/Toast';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getUserByPhone } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';
import { sendCheckCode, updateStaffPassword } from '#/services/user/resources';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { newPasswordRows, phoneRow, userNameRow } from '#/trade/user/passwordRows';

export interface Params {
  bookCode?: string;
}

/** Sets a new password for a user of the account set's back office who can't sign in. */
function UpdatePassword({ navigation, route }: ScreenProps<Params>) {
  const { bookCode = '' } = route.params ?? {};
  const [draft, setDraft] = useState({ userCode: '', userPhone: '', password: '', repeated: '', checkCode: '' });
  const { userCode, userPhone: phone, password, checkCode } = draft;
  const [timing, setTiming] = useState(false);

  const findUser = async () => Number(await getUserByPhone({ phone, appUserCode: userCode }));
  const { run: send } = useRequest(
    async () => sendCheckCode({ app_user_num: await findUser(), phone, type: 'Tamblo零售APP' }),
    { onSuccess: () => setTiming(true) },
  );
  const { run: save } = useRequest(
    async () =>
      updateStaffPassword({ app_user_num: await findUser(), phone, check_code: checkCode, new_password: password }),
    {
      onSuccess() {
        Toast.success($t({ defaultMessage: '修改成功' }), 3, undefined, false);
        navigation.navigate('launch');
      },
    },
  );

  return (
    <PasswordForm
      draft={draft}
      setDraft={setDraft}
      bookCode={bookCode}
      onSubmit={() => void save()}
      groups={[
        {
          rows: [
            shownRow($t({ defaultMessage: '账套号' }), bookCode),
            userNameRow('userCode'),
            phoneRow('userPhone', 15),
          ],
        },
        {
          rows: newPasswordRows({ maxLength: 15 }),
          below: userCode !== '' && phone !== '' && (
            <InputItem
              title={$t({ defaultMessage: '验证码' })}
              placeholder={$t({ defaultMessage: '输入验证码' })}
              extra={<SMSCode onClick={() => void send()} timing={timing} onTimingEnd={() => setTiming(false)} />}
              value={checkCode}
              onChangeText={(text) => setDraft((held) => ({ ...held, checkCode: text }))}
            />
          ),
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'user/update-password',
  component: UpdatePassword,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
