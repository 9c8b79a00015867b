import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { MaterialGoods } from '#/trade/production/order/materials';
import { getMaterialVioItems } from '#/trade/production/order/productionProcessService';

export const StackScreen = defineScreen({
  name: 'wms/production-process/processmaterialitem',
  component: MultiSelect.create<MaterialGoods>(getMaterialVioItems, {
    keyExtractor: ({ item_num }) => item_num,
    labelExtractor: ({ item_name }) => item_name,
    filter: ({ item_name }, text) => mentions(text, item_name),
  }),
  options: { title: $t({ defaultMessage: '选择商品' }) },
});
