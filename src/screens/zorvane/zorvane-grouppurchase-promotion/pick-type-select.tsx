import { ScrollView, View } from 'react-native';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { useWorkingCopy } from '#/components/form/useWorkingCopy';
import { mayActForAll } from '#/components/hooks/useAllBranchRegion';
import { Check } from '#/components/input/Check';
import { Form } from '#/components/input/Form';
import { SwitchItem } from '#/components/input/SwitchItem';
import { List } from '#/components/list/List';
import { ListItem } from '#/components/list/ListItem';
import { Text } from '#/components/text/Text';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { hasBegun } from '#/trade/mall/activity/activity';
import { type Delivered, type PickWay, pickWays, waysOf, withWay } from '#/trade/mall/group/pickWays';

export interface Params {
  saveData: Delivered;
  setSaveData: (activity: Delivered) => void;
  /** Allows several ways at once. */
  multiple?: boolean;
  /** Offers delivery within the city. */
  showDelivry?: boolean;
}

const Noted = ({ title, note }: { title: string; note?: string }) => (
  <View>
    <Text size="h3" color="dark">
      {title}
    </Text>
    {note && (
      <Text size="sm" color="grey">
        {note}
      </Text>
    )}
  </View>
);

/** Chooses how buyers get the goods. Parcels exclude the other ways. */
function PickType({ navigation, route }: ScreenProps<Params>) {
  const { saveData, setSaveData, multiple = false, showDelivry = false } = route.params;
  const locked = hasBegun(saveData);
  const [chosen, setChosen, handBack] = useWorkingCopy<readonly PickWay[]>(navigation, {
    value: waysOf(saveData, multiple),
    onChange: (ways) => {
      const { branch_range_type: range } = saveData;
      // A list of excluded shops must not become one of participating shops.
      const own = mayActForAll() || range === 'EXCEPT' ? range : 'SELECTED';
      setSaveData({
        ...saveData,
        pick_type: multiple ? 'SELF_PICK' : ways[0],
        pick_types: multiple ? [...ways] : [],
        branch_range_type: ways.includes('EXPRESS') ? 'ALL' : own,
      });
    },
  });
  const names = pickWays();
  const sends = chosen.includes('EXPRESS');
  const offered: PickWay[] = sends ? ['EXPRESS'] : ['SELF_PICK', ...(showDelivry ? (['DELIVERY'] as const) : [])];

  return (
    <Form>
      <ScrollView keyboardShouldPersistTaps="handled">
        <List>
          <SwitchItem
            title={undefined}
            aria-label={$t({ defaultMessage: '启用快递' })}
            value={sends}
            disabled={locked}
            onValueChange={(isOn) => setChosen([isOn ? 'EXPRESS' : 'SELF_PICK'])}
          >
            <Noted
              title={$t({ defaultMessage: '启用快递' })}
              note={$t({
                defaultMessage:
                  '启用快递后，应用门店默认全部门店，可下单门店应用快递下单规则设置，快递不支持与门店自提同时应用',
              })}
            />
          </SwitchItem>
          {offered.map((way) => {
            const isTicked = chosen.includes(way);
            return (
              <ListItem
                key={way}
                role={multiple ? 'checkbox' : 'radio'}
                aria-checked={isTicked}
                aria-disabled={locked}
                onPress={locked ? undefined : () => setChosen((held) => withWay(held, way, multiple))}
                extra={<Check checked={isTicked} />}
              >
                <Noted
                  title={names[way]}
                  note={
                    way === 'EXPRESS'
                      ? $t({ defaultMessage: '商品库“配送属性”不应用，按照活动配送方式设置为准' })
                      : undefined
                  }
                />
              </ListItem>
            );
          })}
        </List>
      </ScrollView>
      {!locked && <ConfirmFooter onPress={handBack} />}
    </Form>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-grouppurchase-promotion/pick-type-select',
  component: PickType,
  options: { title: $t({ defaultMessage: '配送方式' }) },
});
