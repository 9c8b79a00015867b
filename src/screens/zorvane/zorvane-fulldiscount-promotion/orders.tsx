import type { Fact } from '#/documents/DocumentRow';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityList } from '#/trade/mall/activity/ActivityList';
import { fullDiscount, type ListedFullDiscount } from '#/trade/mall/activity/fullDiscount';

const ruleText = ({ section_discount, calculate_rule }: ListedFullDiscount): string => {
  if (section_discount) return $t({ defaultMessage: '第X件X折' });
  return calculate_rule === 'AMOUNT' ? $t({ defaultMessage: '满N件减/送' }) : $t({ defaultMessage: '满N元减/送' });
};
const facts = (row: ListedFullDiscount): Fact[] => [[$t({ defaultMessage: '活动类型：' }), ruleText(row)]];

export const StackScreen = defineScreen({
  name: 'zorvane/zorvane-fulldiscount-promotion/orders',
  component: ({ navigation }: ScreenProps) => (
    <ActivityList
      navigation={navigation}
      kind={fullDiscount}
      create={$t({ defaultMessage: '新建满减送' })}
      facts={facts}
    />
  ),
  options: { title: $t({ defaultMessage: '满减送' }) },
});
