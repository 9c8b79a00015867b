import { useState } from 'react';
import { SMSCode } from '#/components/button/SMSCode';
import { useRequest } from '#/components/hooks/useRequest';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { Toast } from '#/components/overlay/Toast';
import { WhiteSpace } from '#/components/page/WhiteSpace';
import { NameItem, PhoneItem } from '#/screens/user/IdentityItems';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getUserByPhone } from '#/services/partners/partners';
import { $t } from '#/services/text/intl';
import { sendCheckCode, updateStaffPassword } from '#/services/user/resources';
import { NewPassword } from '#/trade/user/NewPassword';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { useFields } from '#/trade/user/useFields';

const initial = { userCode: '', userPhone: '', password: '', repeated: '', checkCode: '' };

/** A new password for a user of the account set's back office who can't sign in. */
export interface Params {
  bookCode?: string;
}

function UpdatePassword({ navigation, route }: ScreenProps<Params>) {
  const { bookCode = '' } = route.params ?? {};
  const { fields, field } = useFields(initial);
  const { userCode, userPhone: phone, password, checkCode } = fields;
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
  const submit = () => {
    void save();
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
        <NameItem {...field('userCode')} />
        <PhoneItem maxLength={15} selectTextOnFocus {...field('userPhone')} />
      </List>
      <WhiteSpace />
      <List>
        <NewPassword field={field} maxLength={15} />
        {userCode !== '' && phone !== '' && (
          <InputItem
            title={$t({ defaultMessage: '验证码' })}
            placeholder={$t({ defaultMessage: '输入验证码' })}
            extra={<SMSCode onClick={() => void send()} timing={timing} onTimingEnd={() => setTiming(false)} />}
            {...field('checkCode')}
          />
        )}
      </List>
    </PasswordForm>
  );
}

export const StackScreen = defineScreen({
  name: 'user/update-password',
  component: UpdatePassword,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
