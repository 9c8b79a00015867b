import { ScrollView, StyleSheet, View } from 'react-native';
import { Button } from '#/components/button/Button';
import { PressArea } from '#/components/button/PressArea';
import { Header } from '#/components/header/Header';
import { useLoad } from '#/components/hooks/useLoad';
import { useRequest } from '#/components/hooks/useRequest';
import { useReturn } from '#/components/hooks/useReturn';
import { confirm } from '#/components/overlay/ask';
import { Modal } from '#/components/overlay/Modal';
import { Page } from '#/components/page/Page';
import { at, type SettingGroup, SettingGroups } from '#/components/page/SettingsPage';
import { signOut } from '#/components/session/signOut';
import { Text } from '#/components/text/Text';
import { whitespace, whitespace_lg } from '#/components/theme/themeTokens';
import type { UserAuthorization } from '#/screens/homepage/authorization';
import { savedCards } from '#/screens/homepage/home/homeCards';
import { Profile } from '#/screens/homepage/settings/Profile';
import { enterAccount, pickAccount } from '#/screens/homepage/settings/switchAccount';
import { handleChangeBranch, pickWorkingBranch } from '#/screens/homepage/settings/switchBranch';
import { messageOf } from '#/services/http/reply';
import type { RouteName } from '#/services/navigation/routes';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import { LOCALES } from '#/services/platform/appConstants';
import { LogoutReason, logout } from '#/services/session/appActions';
import { dispatch, useSession } from '#/services/session/session';
import { keepsShops } from '#/services/session/unionUser';
import { $t } from '#/services/text/intl';
import { getHomepageSetting } from '#/services/user/userCenterCompanyService';
import { cancelUser, findCurrentCompanyUsers, readAuthorization } from '#/services/user/userCenterService';

async function findAuthorization(): Promise<UserAuthorization | undefined> {
  const found = await readAuthorization();
  return found && { create: found.create_at, expire: found.expire_at, shareCode: found.share_code };
}

/** Shows the user's company and branch, the settings, and the sign-out. */
export function Settings({ navigation }: { navigation: ScreenNavigation }) {
  const { branchName, branchNum, bookName } = useSession(({ user }) => user);
  const hasShops = useSession(({ unionUser }) => keepsShops(unionUser));
  const scans = useSession(({ preferences }) => preferences.enableScanMode);
  const { data: accounts } = useLoad(() => findCurrentCompanyUsers());
  const { data: userAuth, reload: renewAuthorization } = useLoad(findAuthorization, [], { onError: console.warn });
  // The authorization may have ended elsewhere since.
  useReturn(navigation, renewAuthorization);

  const { run: changeBranch } = useRequest(handleChangeBranch);
  const switchBranch = async () => {
    const chosen = await pickWorkingBranch();
    if (chosen !== undefined) void changeBranch(chosen);
  };

  const { run: changeAccount } = useRequest(enterAccount, {
    onError: (error) => Modal.error($t({ defaultMessage: '请重新登录' }), messageOf(error)),
  });
  const switchUser = async () => {
    const chosen = await pickAccount(accounts);
    if (chosen) void changeAccount(chosen);
  };

  // All data of a cancelled account is removed from the device, as the dialog says.
  const { run: cancelAccount } = useRequest(cancelUser, {
    onSuccess: () => dispatch(logout(LogoutReason.settings)),
  });
  const handleCancelUser = async () => {
    const title = $t({ defaultMessage: '注销账号' });
    if (await confirm($t({ defaultMessage: '注销账号会清空所有数据，是否继续' }), { title })) void cancelAccount();
  };

  const { run: handlePressCardSortSetting } = useRequest(getHomepageSetting, {
    onSuccess: (saved) => {
      const setting = { ...saved, content: savedCards(saved) };
      navigation.navigate('homepage/card-sort-setting', { setting, branchNum });
    },
  });

  const link = (title: string, route: RouteName, params?: object) => ({
    title,
    onPress: () => navigation.navigate(route, params),
  });
  const groups: SettingGroup[] = [
    {
      rows: [
        hasShops && { title: $t({ defaultMessage: '切换门店' }), extra: branchName, onPress: switchBranch },
        accounts?.length !== 1 && { title: $t({ defaultMessage: '切换账户' }), extra: bookName, onPress: switchUser },
      ],
    },
    {
      title: $t({ defaultMessage: '显示' }),
      rows: [
        { title: $t({ defaultMessage: '语言' }), at: at('locale'), options: LOCALES },
        { title: $t({ defaultMessage: '首页模块顺序设置' }), onPress: () => handlePressCardSortSetting() },
        ...(hasShops
          ? [
              link($t({ defaultMessage: '商品列表配置' }), 'homepage/goods-layout'),
              link($t({ defaultMessage: '价格级别显示' }), 'homepage/price-level'),
            ]
          : []),
      ],
    },
    ...(hasShops
      ? [
          {
            title: $t({ defaultMessage: '单据' }),
            rows: [
              link($t({ defaultMessage: '默认仓库设定' }), 'homepage/storehouse'),
              link($t({ defaultMessage: '业务单据查询时间' }), 'user/business-query'),
              { title: $t({ defaultMessage: '扫码录入单据' }), at: at('enableScanMode') },
              scans && { title: $t({ defaultMessage: '每扫一次，数量加 1' }), at: at('enableScanAddMode') },
              scans && { title: $t({ defaultMessage: '收货时再次录入，数量累加' }), at: at('purchaseReceiveAdd') },
            ],
          },
          {
            title: $t({ defaultMessage: '设备' }),
            rows: [
              link($t({ defaultMessage: '标签打印机' }), 'homepage/printer-setting'),
              link($t({ defaultMessage: '单据打印机' }), 'user/order-printer-setting'),
              link($t({ defaultMessage: '蓝牙磅秤' }), 'homepage/scale-setting'),
            ],
          },
          {
            title: $t({ defaultMessage: '提醒' }),
            rows: [
              link($t({ defaultMessage: '订单提醒' }), 'homepage/order-remind'),
              link($t({ defaultMessage: '要货提醒' }), 'homepage/request-order-remind'),
              link($t({ defaultMessage: '零售经营提醒' }), 'homepage/retail-remind'),
            ],
          },
        ]
      : []),
    {
      title: $t({ defaultMessage: '账号与服务' }),
      rows: [
        link($t({ defaultMessage: '修改密码' }), 'homepage/update-password'),
        {
          ...link($t({ defaultMessage: '客服授权' }), 'homepage/authorization', {
            userAuth,
            onChange: renewAuthorization,
          }),
          extra: userAuth && $t({ defaultMessage: '授权中' }),
        },
        link($t({ defaultMessage: '联系客服' }), 'homepage/contact'),
        link($t({ defaultMessage: '关于' }), 'homepage/about'),
      ],
    },
  ];

  return (
    <Page>
      <Header title={$t({ defaultMessage: '设置' })} />
      <ScrollView>
        <Profile />
        <SettingGroups groups={groups} />
        <View style={styles.foot}>
          <Button type="ghost" size="lg" onPress={() => signOut(LogoutReason.settings)}>
            {$t({ defaultMessage: '退出登录' })}
          </Button>
          <PressArea onPress={handleCancelUser} style={styles.quiet}>
            <Text color="light">{$t({ defaultMessage: '注销账号' })}</Text>
          </PressArea>
        </View>
      </ScrollView>
    </Page>
  );
}

const styles = StyleSheet.create({
  foot: { gap: whitespace_lg, padding: whitespace_lg, paddingTop: whitespace_lg * 2 },
  quiet: { alignSelf: 'center', padding: whitespace },
});
