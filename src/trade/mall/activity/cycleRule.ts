import { type FormRow, picked } from '#/components/form/formRows';
import { pickFrom } from '#/components/picker/pickFrom';
import { orNone } from '#/components/text/orNone';
import { weekdayNames } from '#/services/dates/weekday';
import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';
import type { ActivityField } from '#/trade/mall/activity/activityFields';

/** Repeats an activity at the same hours within its period: on all days, on some weekdays, or once a month. */
export interface PromotionCycleRule {
  /** Whether the rule applies. Only the app has this field. */
  switch?: boolean;
  /** "HH:mm" */
  time_start?: string;
  time_end?: string;
  time_type?: CycleDays['type'];
  every_day?: boolean;
  /** 1 is Monday. */
  day_of_week?: number[];
  day_of_month?: number | null;
}

export const everyDay: PromotionCycleRule = {
  time_type: 'every_day',
  every_day: true,
  day_of_week: [],
  day_of_month: null,
};

export interface CycleDays {
  type: 'every_day' | 'every_weekend' | 'every_month';
  weekdays: number[];
  day: number;
}

const WEEK = [1, 2, 3, 4, 5, 6, 7];
/** Returns the days of a rule, its weekdays in their order. */
export const daysOf = ({ day_of_month, day_of_week }: PromotionCycleRule): CycleDays => ({
  type: day_of_month ? 'every_month' : day_of_week?.length ? 'every_weekend' : 'every_day',
  weekdays: WEEK.filter((day) => day_of_week?.includes(day)),
  day: day_of_month ?? 1,
});

/** A stored rule applies if it has both times. */
export function openCycle(rule: PromotionCycleRule | null | undefined): PromotionCycleRule {
  if (!rule?.time_start || !rule.time_end) return { ...everyDay, ...rule, switch: false };
  const time_type = rule.every_day ? 'every_day' : rule.day_of_month ? 'every_month' : 'every_weekend';
  return { ...rule, switch: true, time_type };
}
export const cycleBody = (rule: PromotionCycleRule): PromotionCycleRule | null => (rule.switch ? rule : null);

/** Returns the rule with other days. */
export const onDays = (rule: PromotionCycleRule, { type, weekdays, day }: CycleDays): PromotionCycleRule => ({
  ...rule,
  time_type: type,
  every_day: type === 'every_day',
  day_of_week: type === 'every_weekend' ? weekdays : [],
  day_of_month: type === 'every_month' ? day : null,
});

/** A weekly rule without weekdays never runs. */
const hasDays = ({ every_day, day_of_month, day_of_week }: PromotionCycleRule): boolean =>
  !!every_day || !!day_of_month || !!day_of_week?.length;

/** Returns a text such as "周一、周三"; undefined before days are chosen. */
function daysText(rule: PromotionCycleRule): string | undefined {
  if (!hasDays(rule)) return undefined;
  const { type, weekdays, day } = daysOf(rule);
  if (type === 'every_month') return $t({ defaultMessage: '每月{day}日' }, { day });
  if (type === 'every_day') return $t({ defaultMessage: '每天' });
  return weekdayNames()
    .filter((_, place) => weekdays.includes(place + 1))
    .join($t({ defaultMessage: '、' }));
}

export const cycleText = (rule: PromotionCycleRule): string =>
  `${orNone(daysText(rule))} ${rule.time_start}~${rule.time_end}`;

interface Repeated {
  cycle_rule: PromotionCycleRule;
}

/** The rows of a repeated activity. `days` is the screen for its days. */
export function cycleField({ cycle_rule: rule }: Repeated, days: RouteName): ActivityField<Repeated> {
  const put = (change: Partial<PromotionCycleRule>) => ({ cycle_rule: { ...rule, ...change } });
  const time = (title: string, name: 'time_start' | 'time_end'): FormRow<Repeated> => ({
    type: 'date',
    mode: 'time',
    title,
    required: true,
    visible: !!rule.switch,
    value: rule[name],
    follow: (_, text) => put({ [name]: text }),
  });
  return {
    rows: [
      {
        type: 'switch',
        title: $t({ defaultMessage: '周期重复' }),
        value: !!rule.switch,
        follow: (_, isOn) => put({ switch: isOn }),
      },
      time($t({ defaultMessage: '每次开始' }), 'time_start'),
      time($t({ defaultMessage: '每次结束' }), 'time_end'),
      {
        type: 'link',
        title: $t({ defaultMessage: '重复类型' }),
        text: daysText(rule),
        placeholder: $t({ defaultMessage: '请选择' }),
        visible: !!rule.switch,
        readable: true,
        open: (isEditable) =>
          picked(pickFrom<[PromotionCycleRule]>(days, { value: rule, isEditable }), (_, [chosen]) => put(chosen)),
      },
    ],
    check: () => {
      if (!rule.switch) return undefined;
      if (!rule.time_start || !rule.time_end) return $t({ defaultMessage: '请选择周期重复的时间' });
      return !hasDays(rule) && $t({ defaultMessage: '请选择周期重复的日期' });
    },
    sent: () => ({ cycle_rule: cycleBody(rule) }),
  };
}
