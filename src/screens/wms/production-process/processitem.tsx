import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { mentions } from '#/services/text/mentions';
import type { ProcessingGoods } from '#/trade/production/order/processingOrder';
import { getProcessingItems } from '#/trade/production/order/productionProcessService';

export const StackScreen = defineScreen({
  name: 'wms/production-process/processitem',
  component: MultiSelect.create<ProcessingGoods>(getProcessingItems, {
    keyExtractor: ({ item_num }) => item_num,
    labelExtractor: ({ item_name }) => item_name,
    filter: ({ item_name }, text) => mentions(text, item_name),
  }),
  options: { title: $t({ defaultMessage: '选择加工商品' }) },
});
