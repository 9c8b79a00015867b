import { useLoad } from '#/components/hooks/useLoad';
import { tellFailure } from '#/components/overlay/tellFailure';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { ItemParams } from '#/trade/mall/activity/editPart';
import type { GroupActivity } from '#/trade/mall/group/groupActivity';
import { MemberDiscount } from '#/trade/mall/group/MemberDiscount';

export type Params = ItemParams<GroupActivity>;

/** The prices stand there at once, and get the names of their levels. */
function Member(screen: ScreenProps<Params>) {
  const levels = useLoad(getMemberList, [], { onError: tellFailure });
  return <MemberDiscount {...screen} levels={levels.data} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-hht/member',
  component: Member,
  options: () => ({ title: $t({ defaultMessage: '会员特权价' }) }),
});
