import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { Form } from '#/components/input/Form';
import { InputItem } from '#/components/input/InputItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { dispatch, getSession } from '#/services/session/session';
import { updateUser } from '#/services/session/user';
import { $t } from '#/services/text/intl';
import { useFields } from '#/trade/user/useFields';
import { updateClient } from '#/trade/wholesale/wholesaleService';

/** The name and the phone of a wholesale client's user. */
function Account() {
  const { userId, userCode, userName, userPhone } = getSession().user;
  const { fields, field } = useFields({ userName, userPhone });
  const { run: save } = useRequest(updateClient, {
    toast: $t({ defaultMessage: '提交中' }),
    onSuccess() {
      dispatch(updateUser(fields));
      Toast.success($t({ defaultMessage: '修改成功' }));
    },
  });
  const submit = async () => {
    const title = $t({ defaultMessage: '保存用户信息' });
    if (await confirm($t({ defaultMessage: '请确认是否保存用户信息?' }), { title })) void save({ userId, ...fields });
  };
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>
          <ListItem title={$t({ defaultMessage: '用户名' })} extra={userCode} />
          <InputItem autoFocus selectTextOnFocus title={$t({ defaultMessage: '显示姓名' })} {...field('userName')} />
          <InputItem title={$t({ defaultMessage: '手机号' })} inputMode="tel" {...field('userPhone')} />
        </List>
      </ScrollView>
      <ConfirmFooter disabled={!fields.userName || !fields.userPhone} onPress={() => void submit()}>
        {$t({ defaultMessage: '保存' })}
      </ConfirmFooter>
    </Form>
  );
}

export const StackScreen = defineScreen({
  name: 'dealer/account',
  component: Account,
  options: { title: $t({ defaultMessage: '我的账号' }) },
});
