import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

export interface Params {
  /** The offered stores. */
  data: readonly Option<number>[];
}

export const StackScreen = defineScreen({
  name: 'oms/oms-orders/stores',
  component: MultiSelect.create<Option<number>, Params>(({ data }) => data),
  options: { title: $t({ defaultMessage: '选择门店' }) },
});
