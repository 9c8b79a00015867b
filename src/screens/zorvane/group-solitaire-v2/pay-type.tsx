import { optionReader } from '#/components/picker/ChoicePage';
import { MultiSelect } from '#/components/picker/MultiSelect';
import { useOffer, useWaitToast } from '#/components/picker/useOffer';
import type { MallOption } from '#/services/mall/mall';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getZorvanePayTypes, payTypeOptions } from '#/trade/mall/activity/payTypeService';

export interface Params {
  /** The codes of the ways to pay. */
  value: readonly string[];
  placeholder?: string;
  onChange: (chosen: MallOption<string>[]) => void;
}

/** Chooses the ways to pay of an activity. */
function PayTypes({ navigation, route }: ScreenProps<Params>) {
  const { value, placeholder = $t({ defaultMessage: '输入名称查询' }), onChange } = route.params;
  const { isLoading, ...offer } = useOffer<MallOption<string>[]>(getZorvanePayTypes);
  useWaitToast(isLoading);
  return (
    <MultiSelect<MallOption<string>>
      {...optionReader}
      {...offer}
      value={payTypeOptions(value)}
      placeholder={placeholder}
      onChange={(chosen) => {
        closeScreen(navigation, route);
        onChange(chosen);
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/group-solitaire-v2/pay-type',
  component: PayTypes,
  options: { title: $t({ defaultMessage: '支付方式' }) },
});
