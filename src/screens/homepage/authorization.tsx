import dayjs from 'dayjs';
import { useLayoutEffect, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { confirm, leaveIt } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Toast } from '#/components/overlay/Toast';
import { Page } from '#/components/page/Page';
import { Text } from '#/components/text/Text';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { copyText } from '#/services/platform/clipboard';
import { $t } from '#/services/text/intl';
import { cancelAuthorization, createAuthorization } from '#/services/user/userCenterService';

/** An authorization for the support staff, with its end. */
export interface UserAuthorization {
  create?: string;
  expire?: string;
  shareCode: string;
}

export interface Params {
  userAuth?: UserAuthorization;
  /** Receives a new authorization, or undefined when it has ended. */
  onChange?: (userAuth?: UserAuthorization) => void;
}

function period({ create, expire }: UserAuthorization): string {
  const ends = create && expire ? [create, expire].map((time) => dayjs(time).format('YYYY-MM-DD HH:mm')) : ['', ''];
  return ends.join(' ~ ');
}

/** Allows the support staff to act with the user's rights for a while, and ends that again. */
function Authorization({ navigation, route }: ScreenProps<Params>) {
  const { onChange } = route.params ?? {};
  const [userAuth, setUserAuth] = useState(route.params?.userAuth);

  const title = userAuth ? $t({ defaultMessage: '取消授权' }) : $t({ defaultMessage: '授权确认' });
  useLayoutEffect(() => navigation.setOptions({ title }), [navigation, title]);

  const grant = useRequest(createAuthorization, {
    onSuccess: ({ create_at, expire_at, share_code }) => {
      const granted = { create: create_at, expire: expire_at, shareCode: share_code };
      onChange?.(granted);
      setUserAuth(granted);
      const copy = () => {
        if (share_code) void copyText(share_code);
      };
      Modal.alert(
        $t({ defaultMessage: '授权成功' }),
        $t({ defaultMessage: '授权码{code}' }, { code: share_code }),
        [{ text: $t({ defaultMessage: '复制' }), onPress: copy }, { text: $t({ defaultMessage: '确定' }) }],
        'warning',
        { onClose: () => navigation.goBack() },
      );
    },
  });
  const cancel = useRequest(cancelAuthorization, {
    onSuccess: () => {
      onChange?.();
      Toast.success($t({ defaultMessage: '取消授权成功' }), 1);
      navigation.goBack();
    },
  });

  const submit = async () => {
    if (!userAuth) return grant.run();
    const isSure = await confirm($t({ defaultMessage: '请确认是否取消授权？' }), {
      title: $t({ defaultMessage: '取消授权' }),
      cancel: leaveIt(),
    });
    if (isSure) await cancel.run();
  };

  return (
    <Page>
      <ScrollView style={styles.body}>
        <List>
          <ListItem
            title={$t({ defaultMessage: '授权时间' })}
            extra={userAuth ? period(userAuth) : $t({ defaultMessage: '从确认起48小时内' })}
          />
          <ListItem
            title={$t({ defaultMessage: '授权内容' })}
            extra={$t({ defaultMessage: '授权Tamblo信息技术有限公司客服操作当前用户所包含的权限的对应功能' })}
          />
          {userAuth ? (
            <ListItem title={$t({ defaultMessage: '授权码' })} extra={userAuth.shareCode} />
          ) : (
            <ListItem
              title={$t({ defaultMessage: '授权说明' })}
              extra={
                <View>
                  <Text size="h3" color="grey">
                    {$t({ defaultMessage: '1、授权过程中用户可随时结束授权；' })}
                  </Text>
                  <Text size="h3" color="grey">
                    {$t({
                      defaultMessage: '2、客服人员在问题处理过程中可能会提取部分数据，但不会对数据进行增、删、改；',
                    })}
                  </Text>
                </View>
              }
            />
          )}
        </List>
      </ScrollView>
      <ConfirmFooter onPress={submit} />
    </Page>
  );
}

const styles = StyleSheet.create({ body: { flex: 1 } });

export const StackScreen = defineScreen({
  name: 'homepage/authorization',
  component: Authorization,
  options: { title: $t({ defaultMessage: '授权确认' }) },
});
