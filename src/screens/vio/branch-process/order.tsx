import { ActionFooter } from '#/components/button/ActionFooter';
import { OrderItem } from '#/components/goods/OrderItem';
import { HeaderOperators } from '#/components/header/HeaderOperators';
import { Toast } from '#/components/overlay/Toast';
import { DocumentScreen } from '#/documents/DocumentScreen';
import { keepChange } from '#/documents/keepChange';
import { WhenOpen } from '#/documents/openDocument';
import { opens, savedAs, showResult } from '#/documents/resultPage';
import { KeepChanges } from '#/documents/SavedDocument';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { removal, useMenuSteps } from '#/documents/useMenuSteps';
import { quantityBounds } from '#/services/documents/quantityBounds';
import { orderStatistic } from '#/services/documents/statistics';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { type BranchProcessOrder, branchProcessSlice } from '#/trade/production/receipt/branchProcess';
import { deleteBranchProcess, PROCESS_AUDIT, PROCESS_DELETE } from '#/trade/production/receipt/branchProcessService';
import { MadeGoodsHead } from '#/trade/production/receipt/MadeGoodsHead';
import { changeMade } from '#/trade/production/receipt/madeLines';
import {
  changeProcess,
  type Process,
  processKind,
  processOpening,
  removeProcessLine,
  saveProcessLine,
  useIsProductionEditable,
  useProcess,
  useProcessOrder,
} from '#/trade/production/receipt/processDocument';

const LIST = 'vio/branch-process/orders';

/** Made goods as a whole. */
function ProcessOrder() {
  const process = useProcess();
  const order = useProcessOrder(process);
  const isEditable = useIsProductionEditable(order);
  const setting = useSession((state) => state.setting);
  const mayAudit = useMay(PROCESS_AUDIT);
  const { money, amount, count } = orderStatistic(order.details);
  const submit = useDocumentSubmit(processKind, process, (saved) =>
    showResult({
      title: $t({ defaultMessage: '提交成功' }),
      document: savedAs(
        process,
        saved,
        opens(
          (orderFid) => processOpening({ orderFid }),
          (doc) => navigate('vio/branch-process/order', { doc }),
        ),
      ),
      replaces: !!process.key,
      again: { route: LIST },
      clear: saved.clear,
    }),
  );
  const disabled = !order.details.some(({ itemUseQty }) => itemUseQty > 0) || !isEditable;

  return (
    <KeepChanges document={process}>
      <DocumentScreen
        lines={order.details}
        extraData={isEditable}
        keyExtractor={({ itemNum, orderDetailNum = 0 }) => `${itemNum},${orderDetailNum}`}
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
            extra={[$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec: line.itemSpec ?? '' })]}
            {...quantityBounds('process', setting)}
            onChange={(quantity) =>
              quantity > 0
                ? keepChange(changeMade(line, quantity), (changed) => saveProcessLine(process, changed))
                : removeProcessLine(process, line)
            }
            onRemove={() => removeProcessLine(process, line)}
            onPress={() =>
              navigate('vio/branch-process/detail', { item: line, branchNum: order.branchNum, doc: process.key })
            }
          />
        )}
        head={<MadeGoodsHead order={order} onChange={(changes) => changeProcess(process, changes)} />}
        footer={
          <ActionFooter
            money={money}
            count={count}
            amount={amount}
            actions={saveAndAudit(submit, { mayAudit, disabled })}
          />
        }
      />
    </KeepChanges>
  );
}

const Operators = () => <WhenOpen slice={branchProcessSlice}>{(process) => <Actions process={process} />}</WhenOpen>;

function Actions({ process }: { process: Process }) {
  const order = useProcessOrder(process);
  const isEditable = useIsProductionEditable(order);
  const mayDelete = useMay(PROCESS_DELETE);
  const entryOf = useMenuSteps(process);
  const remove = removal($t({ defaultMessage: '请确认是否删除单据' }), {
    isOffered: ({ orderFid }: BranchProcessOrder) => mayDelete && !!orderFid,
    act: ({ orderFid }) => deleteBranchProcess({ orderFid }),
    after: () => {
      Toast.success($t({ defaultMessage: '删除成功' }), 1);
      navigate(LIST);
    },
  });
  const actions = [
    isEditable && {
      title: $t({ defaultMessage: '继续添加' }),
      onPress: () => navigate('vio/branch-process/goods', { doc: process.key }),
    },
    entryOf(remove, order),
  ];
  return <HeaderOperators collapsed actions={actions} />;
}

export const StackScreen = defineScreen({
  name: 'vio/branch-process/order',
  component: ProcessOrder,
  options: { title: $t({ defaultMessage: '门店加工' }), headerRight: () => <Operators /> },
});
