import { useState } from 'react';
import { useRequest } from '#/components/hooks/useRequest';
import { Toast } from '#/components/overlay/Toast';
import { CodeItem } from '#/screens/user/CodeItem';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getEnv } from '#/services/platform/appEnvironment';
import { hasFreePhones } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import { updateUnionUserPassword } from '#/services/user/userCenterService';
import { PasswordForm } from '#/trade/user/PasswordForm';
import { newPasswordRows, phoneRow } from '#/trade/user/passwordRows';

/** Sets a new password for a user who can't sign in, but has the phone of the account. */
function UpdatePassword({ navigation }: ScreenProps) {
  const [draft, setDraft] = useState({ phone: '', password: '', repeated: '', code: '' });
  const { phone, password, code } = draft;
  const { run: save } = useRequest(updateUnionUserPassword, {
    onSuccess() {
      Toast.success($t({ defaultMessage: '修改成功' }), 3, undefined, false);
      navigation.navigate('launch');
    },
  });
  return (
    <PasswordForm
      draft={draft}
      setDraft={setDraft}
      isComplete={!!phone && !!password && !!code}
      onSubmit={() => void save({ login_type: 'SMS', code, new_password: password, phone })}
      groups={[
        {
          rows: [phoneRow('phone'), ...newPasswordRows({ maxLength: 20, explained: true })],
          below: (
            <CodeItem
              phone={phone}
              anyPhone={hasFreePhones(getEnv().bookCode)}
              value={code}
              onChangeText={(text) => setDraft((held) => ({ ...held, code: text }))}
            />
          ),
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen({
  name: 'user/update-user-center-password',
  component: UpdatePassword,
  options: { title: $t({ defaultMessage: '修改密码' }) },
});
