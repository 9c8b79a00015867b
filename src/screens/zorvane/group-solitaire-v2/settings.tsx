import { useLoad } from '#/components/hooks/useLoad';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import { hasBegun } from '#/trade/mall/activity/activity';
import type { PartParams } from '#/trade/mall/activity/editPart';
import type { GroupChain } from '#/trade/mall/group/groupChain';
import { buyerRows, displayRows } from '#/trade/mall/group/groupRows';

export type Params = PartParams<GroupChain>;

/** Who may take part in a group chain, and what buyers see of it. */
function Settings(screen: ScreenProps<Params>) {
  const levels = useLoad(getMemberList);
  return (
    <ActivityPart
      {...screen}
      groups={(activity) => {
        const locked = hasBegun(activity);
        return [
          { title: $t({ defaultMessage: '客户' }), rows: buyerRows(activity, levels.data, locked) },
          {
            title: $t({ defaultMessage: '展示' }),
            rows: [
              ...displayRows(activity, locked, false),
              { type: 'switch', title: $t({ defaultMessage: '多图模式' }), field: 'multi_image' },
              { type: 'switch', title: $t({ defaultMessage: '展示商品分组' }), field: 'show_group', locked },
            ],
          },
        ];
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/settings',
  component: Settings,
  options: () => ({ title: $t({ defaultMessage: '高级设置' }) }),
});
