import { ScrollView } from 'react-native';
import { useHeaderActions } from '#/components/header/useHeaderActions';
import { useLoad } from '#/components/hooks/useLoad';
import { useReturn } from '#/components/hooks/useReturn';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Loaded } from '#/components/page/Loaded';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { orNone } from '#/components/text/orNone';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { yesOrNo } from '#/services/text/yesOrNo';
import { accountBranchText } from '#/trade/till/account/accountBranchText';
import { mayEditAccounts } from '#/trade/till/account/accountRights';
import { discountModeOf } from '#/trade/till/account/frontUserKind';
import { appUserRead, type FrontUser } from '#/trade/till/account/frontUserService';
import { explainedRate } from '#/trade/till/rateText';

export interface Params {
  /** The account's `app_user_num`. */
  id: number;
}

type Facts = [title: string, value: string | number | undefined][];

const factsOf = (user: FrontUser): Facts => [
  [$t({ defaultMessage: '用户名*' }), user.app_user_code],
  [$t({ defaultMessage: '显示名称*' }), user.app_user_name],
  [$t({ defaultMessage: '前台密码' }), '*******'],
  [$t({ defaultMessage: '前台角色' }), user.system_role?.system_role_name],
  [$t({ defaultMessage: '所属门店' }), accountBranchText(user.branch)],
  [$t({ defaultMessage: '启用', description: 'state' }), yesOrNo(user.app_user_enable)],
  [
    $t({ defaultMessage: '门店分组' }),
    (user.branch_groups ?? []).map(({ branch_group_name }) => branch_group_name).join(),
  ],
  [$t({ defaultMessage: '授权卡号' }), user.app_user_authorize_card],
  ...(discountModeOf(user) === 1
    ? ([
        [$t({ defaultMessage: '最大经理折扣' }), $t({ defaultMessage: '折扣金额' })],
        [$t({ defaultMessage: '最大经理折扣金额' }), user.user_max_discount],
      ] as Facts)
    : ([
        [$t({ defaultMessage: '最大经理折扣' }), $t({ defaultMessage: '折扣率' })],
        [$t({ defaultMessage: '最大经理折扣率' }), explainedRate(user.user_max_discount_rate)],
      ] as Facts)),
  [$t({ defaultMessage: '最大手改折扣率' }), explainedRate(user.app_user_max_hand_discount)],
  [$t({ defaultMessage: '最大挂单数' }), user.user_max_order_number],
  [$t({ defaultMessage: '允许登录触摸屏销售终端' }), yesOrNo(user.touch_posuser)],
];

/** Shows a cashier's account without its password. */
function FrontUserDetail({ navigation, route }: ScreenProps<Params>) {
  const { id } = route.params;
  const found = useLoad(() => appUserRead({ app_user_num: id }), [id]);
  useReturn(navigation, found.reload);
  useHeaderActions(navigation, [
    {
      title: $t({ defaultMessage: '编辑' }),
      disabled: !found.data || !mayEditAccounts(),
      onPress: () => navigation.navigate('retail/pos-front-user/edit', { id }),
    },
  ]);
  return (
    <Page>
      <Loaded from={found} empty={<NoData />}>
        {(user) => (
          <ScrollView>
            <List>
              {factsOf(user).map(([title, value]) => (
                <ListItem key={title} title={title} extra={orNone(value)} />
              ))}
            </List>
          </ScrollView>
        )}
      </Loaded>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'retail/pos-front-user/detail',
  component: FrontUserDetail,
  options: { title: $t({ defaultMessage: '前台用户' }) },
});
