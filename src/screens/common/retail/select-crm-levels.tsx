import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { mentions } from '#/services/text/mentions';
import type { Option } from '#/services/text/sharedEnums';
import { levelName } from '#/trade/till/memberLevel';
import { customerLevelTypeFind, type MemberLevel } from '#/trade/till/retailBusinessService';

type Level = Option<number> & Pick<MemberLevel, 'name'>;

const NOT_A_MEMBER = -1;

const loadLevels = async (): Promise<Level[]> =>
  (await customerLevelTypeFind()).map(({ id, rank, name }) => ({
    value: id,
    label: levelName(id === NOT_A_MEMBER ? undefined : rank),
    name,
  }));

const SelectMemberLevels = MultiSelect.create<Level>(loadLevels, {
  keyExtractor: ({ value }) => value,
  labelExtractor: ({ label, name }) => joined('|', label, name),
  filter: ({ label, name }, text) => mentions(text, label, name),
});

export const StackScreen = defineScreen({
  name: 'common/retail/select-crm-levels',
  component: SelectMemberLevels,
  options: { title: $t({ defaultMessage: '选择应用会员类型' }) },
});
