import type { MallOption } from '#/services/mall/mall';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import type { GroupActivity } from '#/trade/mall/group/groupActivity';
import { MemberDiscount } from '#/trade/mall/group/MemberDiscount';

export interface Params extends ItemParams<GroupActivity> {
  /** The levels of the mall, where they are known. */
  memberList?: readonly MallOption[];
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/member',
  component: (screen: ScreenProps<Params>) => <MemberDiscount {...screen} levels={screen.route.params.memberList} />,
  options: () => ({ title: $t({ defaultMessage: '会员特权价' }) }),
});
