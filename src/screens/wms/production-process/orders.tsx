import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import type { FilterField } from '#/components/filter/filterField';
import { getDuration } from '#/components/filter/getDuration';
import { DocumentList } from '#/documents/DocumentList';
import { DocumentRow } from '#/documents/DocumentRow';
import { PRESET } from '#/services/dates/presets';
import { quantityIn } from '#/services/documents/quantityText';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { recentDateTypes } from '#/services/text/sharedEnums';
import { getProcessingOrders, type ListedProcessing } from '#/trade/production/order/productionProcessService';

interface Filter {
  date: number;
}

const fields = (): FilterField<Filter>[] => [
  {
    key: 'date',
    type: 'radio',
    label: $t({ defaultMessage: '日期类型' }),
    group: [{ value: PRESET.today, label: $t({ defaultMessage: '今日' }) }, ...recentDateTypes()],
  },
];

/** Shows the goods that the branch has produced. */
function ProcessingOrders({ navigation }: ScreenProps) {
  return (
    <DocumentList<ListedProcessing, Filter>
      navigation={navigation}
      search={{ placeholder: $t({ defaultMessage: '输入生产加工单号查询' }), delay: 300 }}
      filter={{ defaultValue: { date: PRESET.today }, data: fields() }}
      fetch={({ page, limit, keywords, filter }) =>
        getProcessingOrders(page, limit, { keywords, days: getDuration(filter.date) })
      }
      keyExtractor={({ processing_order_fid }) => processing_order_fid}
      renderItem={(order) => (
        <DocumentRow
          number={order.processing_order_fid}
          state={{ type: 'error', text: $t({ defaultMessage: '审核' }) }}
          facts={[
            [$t({ defaultMessage: '加工商品：' }), order.processing_order_item_name],
            [$t({ defaultMessage: '加工量：' }), quantityIn(order.processing_order_qty, order.item_inventory_unit)],
            [$t({ defaultMessage: '制单人：' }), order.processing_order_creator],
            [$t({ defaultMessage: '制单时间：' }), order.processing_order_create_time],
          ]}
        />
      )}
      footer={
        <ConfirmFooter onPress={() => navigate('wms/production-process/add')}>
          {$t({ defaultMessage: '新增' })}
        </ConfirmFooter>
      }
    />
  );
}

export const StackScreen = defineScreen({
  name: 'wms/production-process/orders',
  component: ProcessingOrders,
  options: { title: $t({ defaultMessage: '生产加工单' }) },
});
