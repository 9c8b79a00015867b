import { ScrollView, StyleSheet } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { PressArea } from '#/components/button/PressArea';
import { pressedBySpace } from '#/components/button/spaceKey';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { Check } from '#/components/input/Check';
import { Form } from '#/components/input/Form';
import { NumberInputItem } from '#/components/input/NumberInputItem';
import { List } from '#/components/list/List';
import { Text } from '#/components/text/Text';
import { whitespace } from '#/components/theme/themeTokens';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { discountOf, type FlashHourDiscount, hourName, withHour } from '#/trade/mall/activity/flashHours';
import { tenths } from '#/trade/mall/activity/rate';

export interface Params {
  value: readonly FlashHourDiscount[];
  onChange: (hours: FlashHourDiscount[]) => void;
}

/** Keeps the typed text until the choice is confirmed. */
type Typed = FlashHourDiscount & { typed?: number | null };
const HOURS = Array.from({ length: 24 }, (_, hour) => hour);

/** Edits the hours of a flash sale, with the discount of each. */
function FlashHours({ navigation, route: { params } }: ScreenProps<Params>) {
  const [hours, setHours, handBack] = useWorkingCopy<readonly Typed[]>(navigation, {
    value: params.value.map((entry) => ({ ...entry, checked: true })),
    onChange: (chosen) =>
      params.onChange(
        chosen
          .filter(({ checked }) => checked)
          .map(({ typed, ...entry }) => (typed === undefined ? entry : { ...entry, discount: discountOf(typed) })),
      ),
  });
  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>
          {HOURS.map((hour) => {
            const entry = hours.find((each) => each.hour === hour);
            const name = hourName(hour);
            const change = (to: Partial<Typed>) => setHours((held) => withHour(held, hour, to));
            const tick = () => change({ checked: !entry?.checked });
            return (
              <NumberInputItem
                key={hour}
                title={
                  <PressArea
                    role="checkbox"
                    aria-checked={!!entry?.checked}
                    {...pressedBySpace(tick)}
                    onPress={tick}
                    style={styles.hour}
                  >
                    <Check checked={entry?.checked} />
                    <Text size="h3" color="dark">
                      {name}
                    </Text>
                  </PressArea>
                }
                aria-label={name}
                placeholder={$t({ defaultMessage: '请输入整点折扣' })}
                precision={1}
                nullable
                selectTextOnFocus
                value={entry?.typed === undefined ? tenths(entry?.discount) : (entry.typed ?? undefined)}
                onChangeText={(typed: number | null) => change({ typed })}
              />
            );
          })}
        </List>
      </ScrollView>
      <ConfirmFooter onPress={handBack}>{$t({ defaultMessage: '保存' })}</ConfirmFooter>
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-flashsale-promotion/flash-hours',
  component: FlashHours,
  options: { title: $t({ defaultMessage: '选择秒杀点' }) },
});

const styles = StyleSheet.create({
  hour: { flexDirection: 'row', alignItems: 'center', gap: whitespace },
});
