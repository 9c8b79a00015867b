import { ActionFooter } from '#/components/button/ActionFooter';
import type { FooterAction } from '#/components/button/ButtonGroup';
import { OrderItem } from '#/components/goods/OrderItem';
import { Toast } from '#/components/overlay/Toast';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { keepChange } from '#/documents/keepChange';
import type { Step } from '#/documents/steps';
import { removal } from '#/documents/useMenuSteps';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { shownTotals } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import type { RouteName } from '#/services/navigation/routes';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import type { BranchProcessLine, BranchProcessOrder } from '#/trade/production/receipt/branchProcess';
import { MadeGoodsHead } from '#/trade/production/receipt/MadeGoodsHead';
import { changeMade } from '#/trade/production/receipt/madeLines';
import { useIsProductionEditable } from '#/trade/production/receipt/processDocument';

interface Props<Line> {
  order: Omit<BranchProcessOrder, 'details'> & { details: Line[] };
  keyOf: (line: Line) => string;
  /** Returns facts about a line, shown below its name. */
  factsOf: (line: Line) => (string | false)[];
  onChange: (changes: Partial<Pick<BranchProcessOrder, 'orderDate' | 'memo'>>) => void;
  onSaveLine: (line: Line) => void;
  onRemoveLine: (line: Line) => void;
  onPressLine?: (line: Line) => void;
  /** Returns the buttons. `isReady` tells whether there are goods that the user can receive. */
  actions: (isReady: boolean) => (FooterAction | false)[];
}

/** The day and the lines of produced goods that a storehouse receives. */
export function MadeGoods<Line extends BranchProcessLine>({ order, keyOf, factsOf, actions, ...on }: Props<Line>) {
  const { details } = order;
  const isEditable = useIsProductionEditable(order);
  const setting = useSession((state) => state.setting);
  const change = (line: Line, quantity: number) =>
    quantity > 0 ? keepChange(changeMade(line, quantity), on.onSaveLine) : on.onRemoveLine(line);
  return (
    <DocumentScreen
      lines={details}
      extraData={isEditable}
      keyExtractor={keyOf}
      renderLine={(line) => (
        <OrderItem
          editable={isEditable}
          disabled={!isEditable}
          enableMemo={false}
          showAvatar={false}
          itemName={line.itemName}
          itemUseQty={line.itemUseQty}
          itemUseUnit={line.itemUseUnit}
          itemUsePrice={line.itemUsePrice}
          itemMoney={line.itemMoney}
          itemLotNumber={line.itemLotNumber}
          extra={factsOf(line)}
          {...quantityBounds('process', setting)}
          onChange={(quantity) => change(line, quantity)}
          onRemove={() => on.onRemoveLine(line)}
          onPress={on.onPressLine && (() => on.onPressLine!(line))}
        />
      )}
      head={<MadeGoodsHead order={order} onChange={on.onChange} />}
      footer={
        <ActionFooter
          {...shownTotals(details, true)}
          actions={actions(isEditable && details.some(({ itemUseQty }) => itemUseQty > 0))}
        />
      }
    />
  );
}

/** Deletes an order of produced goods and returns to the list. */
export const madeGoodsRemoval = <Order,>(
  list: RouteName,
  step: Pick<Required<Step<Order>>, 'isOffered' | 'act'>,
): Step<Order> =>
  removal($t({ defaultMessage: '请确认是否删除单据' }), {
    ...step,
    after: () => {
      Toast.success($t({ defaultMessage: '删除成功' }), 1);
      navigate(list);
    },
  });
