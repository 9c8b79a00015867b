import { Select } from '#/components/picker/Select';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

interface Group {
  id: number | string;
  name: string;
}

export interface Params {
  data: Group[];
  value?: Group;
  onChange: (group: Group) => void;
}

const RechargeGroup = ({ navigation, route }: ScreenProps<Params>) => (
  <Select
    data={route.params.data}
    value={route.params.value}
    keyExtractor={({ id }) => String(id)}
    labelExtractor={({ name }) => name}
    filter={({ name }, text) => mentions(text, name)}
    placeholder={$t({ defaultMessage: '输入名称查询' })}
    onChange={(group) => {
      closeScreen(navigation, route);
      route.params.onChange(group);
    }}
  />
);

export const StackScreen = defineScreen({
  name: 'common/recharge-group',
  component: RechargeGroup,
  options: { title: $t({ defaultMessage: '选择充值组织' }) },
});
