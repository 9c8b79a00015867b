import { MultiSelect } from '#/components/picker/MultiSelect';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { Option } from '#/services/text/sharedEnums';
import { getZorvaneFulldiscountPromotionSimpleOrders } from '#/trade/mall/analysis/groupBuyAnalysis';

export interface Params {
  /** "YYYY-MM-DD". */
  start_time: string;
  end_time: string;
}

export const StackScreen = defineScreen({
  name: 'zorvane/analysis-zorvane2-group-buy/groups',
  component: MultiSelect.create<Option<number>, Params>(({ start_time, end_time }) =>
    getZorvaneFulldiscountPromotionSimpleOrders(start_time, end_time),
  ),
  options: { title: $t({ defaultMessage: '选择拼团' }) },
});
