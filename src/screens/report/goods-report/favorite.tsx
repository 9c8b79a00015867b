import { Select } from '#/components/picker/Select';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { getTemplates } from '#/trade/goods/search/myFavoriteService';

/** The largest number of offered templates. */
const LIMIT = 1000;

export const StackScreen = defineScreen({
  name: 'report/goods-report/favorite',
  component: Select.create<number>(async () =>
    (await getTemplates('', 1, LIMIT)).map(({ itemFlagNum, itemFlagName }) => ({
      value: itemFlagNum,
      label: itemFlagName,
    })),
  ),
  options: { title: $t({ defaultMessage: '选择我的关注' }) },
});
