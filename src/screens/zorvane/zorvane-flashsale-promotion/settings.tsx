import type { FormRow } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import { hasBegun } from '#/trade/mall/activity/activity';
import { couponRow, levelsRow, marksRow } from '#/trade/mall/activity/activityRows';
import type { PartParams } from '#/trade/mall/activity/editPart';
import type { FlashSale } from '#/trade/mall/activity/flashSale';
import { limitModeRow } from '#/trade/mall/activity/lineRows';
import { shareGroups } from '#/trade/mall/activity/shareGroups';

export type Params = PartParams<FlashSale>;

const switches = (sale: FlashSale): FormRow<FlashSale>[] => {
  const locked = hasBegun(sale);
  return [
    {
      type: 'switch',
      title: $t({ defaultMessage: '过期抢购' }),
      locked,
      value: sale.mode === 'NATURAL_DAY',
      follow: (_, isOn) => ({ mode: isOn ? 'NATURAL_DAY' : 'HOUR' }),
    },
    { type: 'switch', title: $t({ defaultMessage: '库存重置' }), locked, field: 'reset_limit' },
    couponRow(sale, locked),
  ];
};

/** How it is shared, who may take part, and what counts besides. */
function FlashsaleSettings(screen: ScreenProps<Params>) {
  const levels = useLoad(getMemberList);
  return (
    <ActivityPart
      {...screen}
      groups={(sale, change, locked) => [
        ...shareGroups(sale, change, locked),
        {
          rows: [
            levelsRow(sale, levels.data, hasBegun(sale)),
            limitModeRow(sale.limit_mode, (_, limit_mode) => ({ limit_mode }), hasBegun(sale)),
            marksRow(sale, hasBegun(sale)),
            ...switches(sale),
          ],
        },
      ]}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-flashsale-promotion/settings',
  component: FlashsaleSettings,
  options: () => ({ title: $t({ defaultMessage: '高级设置' }) }),
});
