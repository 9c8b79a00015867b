import { Toast } from '#/components/overlay/Toast';
import { orderTerms } from '#/documents/OrderTerms';
import { quantityIn } from '#/services/documents/quantityText';
import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { joined } from '#/services/text/joined';
import { type Cart, isLine } from '#/trade/requisition/cart';
import { RequestLineEditor } from '#/trade/requisition/RequestLineEditor';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';
import { FORCED } from '#/trade/requisition/requestQuantity';
import { putLines, useRequisition } from '#/trade/requisition/requisition';

export interface Params {
  item: RequestOrderLine;
  doc: string | undefined;
  /** False only shows the line. */
  editable?: boolean;
}

/** Shows the added quantity. The previous screen may show neither the goods nor that their quantity was rounded. */
function tellAdded({ itemName, itemUseUnit, count, dcmRequestMultiple }: RequestOrderLine, { requestOrderType }: Cart) {
  const terms = requestOrderType === FORCED ? undefined : orderTerms({ multiple: dcmRequestMultiple });
  const goods = joined(' ', itemName, quantityIn(count, itemUseUnit), terms && `(${terms})`);
  Toast.info($t({ defaultMessage: '已加入：{goods}' }, { goods }));
}

function RequestLine({ navigation, route }: ScreenProps<Params>) {
  const requisition = useRequisition();
  return (
    <RequestLineEditor
      requisition={requisition}
      value={route.params.item}
      editable={route.params.editable}
      onChange={(lines) => {
        const before = requisition.get();
        putLines(requisition, lines);
        closeScreen(navigation, route);
        const [line] = lines;
        if (line && line.count > (before.details.find(isLine(line))?.count ?? 0)) tellAdded(line, before);
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/detail',
  component: RequestLine,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
