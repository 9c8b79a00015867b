import { ListItem } from '#/components/list/ListItem';
import { VirtualList } from '#/components/list/VirtualList';
import { Page } from '#/components/page/Page';
import { OperationCard } from '#/screens/report/abnormal-report/OperationCard';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import type { AbnormalRecord } from '#/trade/report/summaries';

export interface Params {
  item: AbnormalRecord;
}

/** Shows the goods of one operation. */
const OperationGoods = ({ route: { params } }: ScreenProps<Params>) => (
  <Page>
    <VirtualList
      data={params.item.details}
      keyExtractor={(_, index) => String(index)}
      ListHeaderComponent={<OperationCard operation={params.item} />}
      renderItem={({ item }) => <ListItem title={$t({ defaultMessage: '商品名称' })} extra={item.name} />}
    />
  </Page>
);

export const StackScreen = defineScreen<Params>({
  name: 'report/abnormal-report/goods-detail',
  component: OperationGoods,
  options: { title: $t({ defaultMessage: '详情' }) },
});
