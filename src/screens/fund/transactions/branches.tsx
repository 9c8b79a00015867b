import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';

export interface Params {
  /** The offered merchants. */
  branches: readonly Option<number | string>[];
}

export const StackScreen = defineScreen({
  name: 'fund/transactions/branches',
  component: MultiSelect.create<Option<number | string>, Params>(({ branches }) => branches),
  options: { title: $t({ defaultMessage: '选择门店' }) },
});
