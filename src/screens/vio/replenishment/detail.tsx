import { closeScreen } from '#/services/navigation/closeScreen';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { RequestLineEditor } from '#/trade/requisition/RequestLineEditor';
import type { RequestOrderLine } from '#/trade/requisition/requestLine';
import { putLines, useRequisition } from '#/trade/requisition/requisition';

export interface Params {
  item: RequestOrderLine;
  doc?: string;
  /** False shows the line as it is. */
  editable?: boolean;
}

function RequestLine({ navigation, route }: ScreenProps<Params>) {
  const requisition = useRequisition();
  return (
    <RequestLineEditor
      requisition={requisition}
      value={route.params.item}
      editable={route.params.editable}
      onChange={(lines) => {
        putLines(requisition, lines);
        closeScreen(navigation, route);
      }}
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/replenishment/detail',
  component: RequestLine,
  options: { title: $t({ defaultMessage: '商品详情' }) },
});
