import { createSearchPicker } from '#/components/picker/searchPickers';
import { getItemFlags } from '#/services/goods/goodsService';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';

type Template = Awaited<ReturnType<typeof getItemFlags>>[number];

export const StackScreen = defineScreen({
  name: 'report/dashboard/goods-template',
  component: createSearchPicker<Template>({
    fetch: () => getItemFlags(),
    filter: ({ itemFlagName = '' }, keywords) => mentions(keywords, itemFlagName),
    keyOf: ({ itemFlagNum }) => itemFlagNum,
    renderItem: ({ itemFlagName }) => itemFlagName,
    limit: Number.MAX_SAFE_INTEGER,
  }),
  options: { title: $t({ defaultMessage: '商品查询模板' }) },
});
