import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { List } from '#/components/list/List';
import { BarCode } from '#/components/media/BarCode';
import { QrCode } from '#/components/media/QrCode';
import { Card } from '#/components/page/Card';
import { Loaded } from '#/components/page/Loaded';
import { Page } from '#/components/page/Page';
import { PickerItem } from '#/components/picker/PickerItem';
import { PickItem } from '#/components/picker/PickItem';
import { Text } from '#/components/text/Text';
import { scaleSize } from '#/components/theme/sizeScale';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import { useFullBrightness } from '#/devices/screen/useFullBrightness';
import { InfoCard } from '#/documents/InfoCard';
import { defineScreen, type ScreenNavigation, type ScreenProps } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { mayBindAccounts } from '#/trade/till/account/accountRights';
import {
  authorizeCodeGenerate,
  authorizeCodeReadPriority,
  authorizeCodeUnbindNew,
  type BoundFrontUser,
} from '#/trade/till/account/authorizeCodeService';
import { type Grant, isSameGrant } from '#/trade/till/account/privileges';
import { showBoundUsers } from '#/trade/till/account/showBoundUsers';
import { pickGrant } from '#/trade/till/retailPickers';

export interface Params {
  /** The account for the code. Default: the one that is bound for the user's branch. */
  bindUser?: BoundFrontUser;
}

/** In seconds. */
const validTimes = () => [
  { value: 180, label: $t({ defaultMessage: '3分钟' }) },
  { value: 1200, label: $t({ defaultMessage: '20分钟' }) },
  { value: 3600, label: $t({ defaultMessage: '1小时' }) },
  { value: 86_400, label: $t({ defaultMessage: '1天' }) },
];

const WIDTH = scaleSize(690);

/** Shows the code for the till's scanner. */
const Code = ({ text }: { text: string }) => (
  <View style={styles.code}>
    <BarCode text={text} width={WIDTH} height={WIDTH / 4} aria-label={$t({ defaultMessage: '授权码条形码' })} />
    <Text size="h1" color="dark" fontWeight="bold">
      {text}
    </Text>
    <QrCode text={text} size={0.618 * WIDTH} aria-label={$t({ defaultMessage: '授权码二维码' })} />
  </View>
);

function useAccountMenu(navigation: ScreenNavigation, bindUser: BoundFrontUser) {
  const { run: unbind } = useRequest(authorizeCodeUnbindNew, { onSuccess: () => showBoundUsers(navigation) });
  const actions = [
    { title: $t({ defaultMessage: '切换前台用户' }), onPress: () => showBoundUsers(navigation) },
    {
      title: $t({ defaultMessage: '修改密码' }),
      onPress: () => navigation.replace('retail/pos-grant-code/password', { bindUser }),
    },
    {
      title: $t({ defaultMessage: '退出授权' }),
      onPress: () => void unbind({ app_user_num: bindUser.app_user_num }),
    },
  ];
  useHeaderActions(navigation, mayBindAccounts() ? actions : undefined, { collapsed: true });
}

function CodeOf({ user, navigation }: { user: BoundFrontUser; navigation: ScreenNavigation }) {
  const { app_user_num, app_user_name, branch } = user;
  const [grant, setGrant] = useState<Grant>('all');
  const [validTime, setValidTime] = useState(180);
  const [made, setMade] = useState<{ text: string; grant: Grant }>();
  useAccountMenu(navigation, user);
  useFullBrightness(!!made);

  const { run: generate } = useRequest(
    async () => ({ text: await authorizeCodeGenerate({ app_user_num, valid_time: validTime, grant }), grant }),
    { onSuccess: setMade },
  );
  const begin = useEffectEvent(() => void generate());
  useEffect(() => begin(), []);

  return (
    <Page>
      <ScrollView>
        <List>
          <PickItem
            title={$t({ defaultMessage: '权限控制' })}
            extra={
              grant === 'all'
                ? $t({ defaultMessage: '全部' })
                : $t({ defaultMessage: '已选择权限{count}个' }, { count: grant.length })
            }
            pick={() => pickGrant(app_user_num, grant)}
            onChange={setGrant}
          />
          <PickerItem
            title={$t({ defaultMessage: '有效期' })}
            data={validTimes()}
            value={validTime}
            onChange={setValidTime}
          />
        </List>
        <View style={styles.gap} />
        <InfoCard
          facts={[
            [$t({ defaultMessage: '门店' }), branch?.branch_name],
            [$t({ defaultMessage: '用户名' }), app_user_name],
          ]}
        />
        {made && (
          <Card>
            {isSameGrant(made.grant, grant) ? (
              <Code text={made.text} />
            ) : (
              // The old code may still include rights that were just removed.
              <Text size="h3" color="grey" style={styles.hint}>
                {$t({ defaultMessage: '权限已更改，请刷新授权码' })}
              </Text>
            )}
          </Card>
        )}
      </ScrollView>
      <ConfirmFooter onPress={() => void generate()}>{$t({ defaultMessage: '刷新' })}</ConfirmFooter>
    </Page>
  );
}

/**
 * Shows a code that gives a till the rights of a cashier's account for a while. Without a bound account it asks for one
 * first.
 */
function GrantCode({ navigation, route }: ScreenProps<Params>) {
  const { bindUser } = route.params ?? {};
  const found = useLoad(
    async () => ({ user: bindUser ?? (await authorizeCodeReadPriority({ branch_num: getSession().user.branchNum })) }),
    [bindUser],
  );
  const isMissing = !!found.data && !found.data.user;
  useEffect(() => {
    if (isMissing) navigation.replace('retail/pos-grant-code/bind');
  }, [isMissing, navigation]);
  return (
    <Loaded from={found}>
      {({ user }) => user && <CodeOf key={user.app_user_num} user={user} navigation={navigation} />}
    </Loaded>
  );
}

const styles = StyleSheet.create({
  gap: { height: whitespace },
  code: { alignItems: 'center', gap: whitespace_lg, paddingVertical: whitespace_lg },
  hint: { textAlign: 'center', paddingVertical: 4 * whitespace_lg },
});

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-grant-code/detail',
  component: GrantCode,
  options: { title: $t({ defaultMessage: '授权码' }) },
});
