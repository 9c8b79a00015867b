import type { FormGroup } from '#/components/form/formRows';
import { useLoad } from '#/components/hooks/useLoad';
import type { MallOption } from '#/services/mall/mall';
import { getMemberList } from '#/services/mall/zorvaneMallService';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { ActivityPart } from '#/trade/mall/activity/ActivityPart';
import { hasBegun } from '#/trade/mall/activity/activity';
import { levelsRow, marksRow, overlapRow } from '#/trade/mall/activity/activityRows';
import { cycleRows } from '#/trade/mall/activity/cycleRule';
import type { PartParams } from '#/trade/mall/activity/editPart';
import { isRated, type LimitDiscountPromotion } from '#/trade/mall/activity/limitDiscount';
import { limitModeRow } from '#/trade/mall/activity/lineRows';
import { fromTenths, tenths } from '#/trade/mall/activity/rate';

export type Params = PartParams<LimitDiscountPromotion>;

const groupsOf = (
  activity: LimitDiscountPromotion,
  levels: readonly MallOption[] | undefined,
): FormGroup<LimitDiscountPromotion>[] => {
  const locked = hasBegun(activity);
  const { discount_type, discount_rate, param } = activity;
  return [
    {
      title: $t({ defaultMessage: '优惠' }),
      rows: [
        {
          type: 'options',
          title: $t({ defaultMessage: '优惠方式' }),
          required: true,
          locked,
          options: [
            { value: 'SPECIAL_PRICE', label: $t({ defaultMessage: '特价' }) },
            { value: 'DISCOUNT', label: $t({ defaultMessage: '折扣' }) },
          ],
          value: discount_type,
          follow: (_, type) => ({ discount_type: type as LimitDiscountPromotion['discount_type'] }),
        },
        {
          type: 'number',
          title: $t({ defaultMessage: '折扣' }),
          required: true,
          locked,
          visible: isRated(activity),
          precision: 1,
          unit: $t({ defaultMessage: '折' }),
          emptyAs: null,
          bounds: [0.1, 10],
          value: tenths(discount_rate),
          follow: (_, typed) => ({ discount_rate: typed && fromTenths(typed) }),
        },
        limitModeRow(param.limit_mode, (held, limit_mode) => ({ param: { ...held.param, limit_mode } }), locked),
        overlapRow(activity, ['优惠券', '满减送'], locked),
      ],
    },
    {
      title: $t({ defaultMessage: '客户' }),
      rows: [levelsRow(activity, levels, locked), marksRow(activity, locked)],
    },
    {
      title: $t({ defaultMessage: '时间' }),
      rows: cycleRows({
        rule: param.cycle_rule,
        put: (held, cycle_rule) => ({ param: { ...held.param, cycle_rule } }),
        days: 'zorvane/zorvane-limitdiscount-promotion/cycle-rule',
        locked,
      }),
    },
  ];
};

/** How much less, for whom, and at which hours. */
function ExtraSetting(screen: ScreenProps<Params>) {
  const levels = useLoad(getMemberList);
  return <ActivityPart {...screen} groups={(activity) => groupsOf(activity, levels.data)} />;
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-limitdiscount-promotion/extra-setting',
  component: ExtraSetting,
  options: () => ({ title: $t({ defaultMessage: '高级设置' }) }),
});
