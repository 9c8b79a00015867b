import { type ReactNode, useState } from 'react';
import { VirtualList } from '#/components/list/VirtualList';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { TabBar } from '#/components/page/TabBar';
import { $t } from '#/services/text/intl';
import { RequestFooter } from '#/trade/requisition/RequestFooter';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';
import { type Requisition, requestLineKey, useCart } from '#/trade/requisition/requisition';
import type { StockedGoods } from '#/trade/requisition/stockSplit';

interface Props {
  requisition: Requisition;
  goodsList?: readonly StockedGoods[];
  renderLine: (line: RequestOrderLine) => ReactNode;
  onConfirm: () => void;
}

/** Shows the lines in two groups: goods in stock at the centre, and goods out of stock. */
export function SplitByStock({ requisition, goodsList = [], renderLine, onConfirm }: Props) {
  const order = useCart(requisition);
  const [tab, setTab] = useState(0);
  const stocked = new Set(
    goodsList.filter(({ itemCenterInventoryQty = 0 }) => itemCenterInventoryQty > 0).map(({ itemNum }) => itemNum),
  );
  const lines = order.details.filter(({ itemNum }) => stocked.has(itemNum) === (tab === 0));
  return (
    <Page>
      <TabBar
        tabs={[{ title: $t({ defaultMessage: '有货' }) }, { title: $t({ defaultMessage: '无货' }) }]}
        activeTab={tab}
        onChange={(_, index) => setTab(index)}
      />
      <VirtualList
        data={lines}
        initialNumToRender={15}
        keyExtractor={requestLineKey}
        ListEmptyComponent={<NoData type="goods" />}
        renderItem={({ item }) => renderLine(item)}
      />
      <RequestFooter
        order={order}
        lines={lines}
        actions={[{ text: $t({ defaultMessage: '确定' }), type: 'primary', onPress: onConfirm }]}
      />
    </Page>
  );
}
