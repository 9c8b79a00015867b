import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import { type CardType, getCardTypes } from '#/trade/till/retailBusinessService';

const SelectCardTypes = MultiSelect.create<CardType>(() => getCardTypes(), {
  keyExtractor: ({ typeCode }) => typeCode,
  labelExtractor: ({ typeName }) => typeName,
  filter: ({ typeName }, text) => mentions(text, typeName),
});

export const StackScreen = defineScreen({
  name: 'common/retail/select-card-types',
  component: SelectCardTypes,
  options: () => ({
    title: getSession().user.crmUse
      ? $t({ defaultMessage: '选择储值卡类型' })
      : $t({ defaultMessage: '选择会员卡类型' }),
  }),
});
