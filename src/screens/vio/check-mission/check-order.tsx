import { useState } from 'react';
import { ActionFooter } from '#/components/button/ActionFooter';
import { useRequest } from '#/components/hooks/useRequest';
import { SwitchItem } from '#/components/input/SwitchItem';
import { confirm } from '#/components/overlay/ask';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { InfoCard } from '#/documents/InfoCard';
import { LineCount } from '#/documents/LineCount';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { ShelfLineCard } from '#/screens/vio/check-mission/ShelfLineCard';
import { navigate, replace } from '#/services/navigation/rootNavigation';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { inWords } from '#/services/text/storedWords';
import { type CheckOrderLine, checkOrderSlice } from '#/trade/stock/count/checkOrder';
import {
  isDone,
  mayEdit,
  returnShelf,
  shelfCount,
  shelfKind,
  statusOf,
  takeBackShelf,
  useShelfOrder,
} from '#/trade/stock/count/shelfCount';

export interface Params {
  /** Whether the count can no longer change, as the task is audited or its second counts have begun. */
  canceled?: boolean;
  stateCode?: number;
}

/** Shows the result. The message is the number of the saved count. */
const showDone = (message?: string, clear?: () => void) =>
  replace('vio/check-mission/result', { type: 'success', title: $t({ defaultMessage: '操作成功' }), message, clear });

/** Edits the count of a shelf. */
function ShelfOrder({ route }: ScreenProps<Params>) {
  const order = useShelfOrder();
  const { checkOrderType, preCheckOrderDetails: lines, preCheckOrderFid } = order;
  const isFirst = checkOrderType === '预盘单';
  const seesStock = useMay('库存查询');
  const [showsStock, setShowsStock] = useState(false);
  const mayChange = !route.params?.canceled && mayEdit(order);
  const isEditable = mayChange && !isDone(order);

  const submit = useDocumentSubmit(shelfKind, shelfCount, ({ number, clear }) => showDone(number, clear));
  const { run: giveBack } = useRequest(returnShelf, {
    onSuccess: () => {
      takeBackShelf();
      showDone(order.preCheckOrderFid);
    },
  });
  const askAndGiveBack = async () => {
    const status = inWords(statusOf(checkOrderType, false));
    if (await confirm($t({ defaultMessage: '请确认是否返回{status}' }, { status }))) void giveBack(order);
  };
  const openLine = ({ itemNum, itemGradeNum, checkOrderDetailNum }: CheckOrderLine) =>
    navigate('vio/check-mission/edit', { itemNum, itemGradeNum, checkOrderDetailNum });

  return (
    <DocumentScreen
      lines={lines}
      extraData={[showsStock, isEditable]}
      keyExtractor={({ checkOrderDetailNum }) => String(checkOrderDetailNum)}
      renderLine={(line) => (
        <ShelfLineCard
          line={line}
          kind={checkOrderType}
          stock={seesStock ? (showsStock ? 'shown' : 'hidden') : undefined}
          onPress={isEditable ? () => openLine(line) : undefined}
          onRemove={isEditable ? () => shelfCount.dispatch(checkOrderSlice.actions.removeItem(line)) : undefined}
        />
      )}
      head={
        <>
          <InfoCard
            facts={[
              !!preCheckOrderFid && [$t({ defaultMessage: '单号' }), preCheckOrderFid],
              [$t({ defaultMessage: '仓库' }), order.storehouseName],
              [$t({ defaultMessage: '货架号' }), order.checkOrderShelveNum],
              [
                isFirst ? $t({ defaultMessage: '初盘人' }) : $t({ defaultMessage: '复盘人' }),
                order.checkOrderFirstOperator,
              ],
              !!order.checkOrderSecondOperator && [$t({ defaultMessage: '抽盘人' }), order.checkOrderSecondOperator],
              [$t({ defaultMessage: '单据状态' }), inWords(order.checkOrderStatus)],
            ]}
          />
          {seesStock && (
            <SwitchItem
              title={$t({ defaultMessage: '显示库存数量' })}
              value={showsStock}
              onValueChange={setShowsStock}
            />
          )}
        </>
      }
      footer={
        <ActionFooter
          left={<LineCount count={lines.length} />}
          actions={[
            mayChange &&
              isDone(order) && {
                text: $t({ defaultMessage: '返回{status}' }, { status: inWords(statusOf(checkOrderType, false)) }),
                type: 'warning',
                onPress: () => void askAndGiveBack(),
              },
            isEditable && {
              text: $t({ defaultMessage: '添加' }),
              type: 'gray',
              onPress: () => navigate('vio/check-mission/goods'),
            },
            isEditable && {
              text: $t({ defaultMessage: '保存' }),
              type: 'warning',
              onPress: () => void submit({ audit: false }),
            },
            isEditable && {
              text: $t({ defaultMessage: '完成' }),
              type: 'primary',
              onPress: () => void submit({ audit: true }),
            },
          ]}
        />
      }
    />
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'vio/check-mission/check-order',
  component: ShelfOrder,
  options: { title: $t({ defaultMessage: '盘点清单' }) },
});
