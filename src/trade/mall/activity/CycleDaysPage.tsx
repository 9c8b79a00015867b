import { ScrollView } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { Check } from '#/components/input/Check';
import { Form } from '#/components/input/Form';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { PickerItem } from '#/components/picker/PickerItem';
import { weekdayNames } from '#/services/dates/weekday';
import type { ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { type CycleDays, daysOf, onDays, type PromotionCycleRule } from '#/trade/mall/activity/cycleRule';

export interface CycleParams {
  value: PromotionCycleRule;
  isEditable: boolean;
  onChange: (rule: PromotionCycleRule) => void;
}

const types = () =>
  [
    { value: 'every_day', label: $t({ defaultMessage: '每天' }) },
    { value: 'every_month', label: $t({ defaultMessage: '每月' }) },
    { value: 'every_weekend', label: $t({ defaultMessage: '每周' }) },
  ] as const;
const DAYS = Array.from({ length: 28 }, (_, place) => ({ value: place + 1, label: String(place + 1) }));

const toggled = ({ weekdays, ...rest }: CycleDays, day: number): CycleDays => {
  const others = weekdays.filter((each) => each !== day);
  return { ...rest, weekdays: others.length < weekdays.length ? others : [...others, day] };
};

/** Chooses the days on which an activity is repeated. */
export function CycleDaysPage({ navigation, route }: ScreenProps<CycleParams>) {
  const { value, isEditable, onChange } = route.params;
  const [{ type, weekdays, day }, setDays, handBack] = useWorkingCopy<CycleDays>(navigation, {
    value: daysOf(value),
    onChange: (days) => onChange(onDays(value, days)),
  });
  const put = (change: Partial<CycleDays>) => setDays((held) => ({ ...held, ...change }));

  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>
          <PickerItem
            title={$t({ defaultMessage: '重复类型' })}
            data={types()}
            value={type}
            disabled={!isEditable}
            onChange={(chosen) => put({ type: chosen })}
          />
          {type === 'every_month' && (
            <PickerItem
              title={$t({ defaultMessage: '选择日期' })}
              data={DAYS}
              value={day}
              disabled={!isEditable}
              onChange={(chosen) => put({ day: chosen })}
            />
          )}
          {type === 'every_weekend' &&
            weekdayNames().map((name, place) => {
              const number = place + 1;
              const isTicked = weekdays.includes(number);
              return (
                <ListItem
                  key={name}
                  title={name}
                  role="checkbox"
                  aria-checked={isTicked}
                  aria-disabled={!isEditable}
                  onPress={isEditable ? () => setDays((held) => toggled(held, number)) : undefined}
                  extra={<Check checked={isTicked} />}
                />
              );
            })}
        </List>
      </ScrollView>
      {isEditable && (
        <ConfirmFooter disabled={type === 'every_weekend' && !weekdays.length} onPress={handBack}>
          {$t({ defaultMessage: '确定' })}
        </ConfirmFooter>
      )}
    </Form>
  );
}
