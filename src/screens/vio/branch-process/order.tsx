import { HeaderOperators } from '#/components/header/HeaderOperators';
import { WhenOpen } from '#/documents/openDocument';
import { opens, savedAs, showResult } from '#/documents/resultPage';
import { KeepChanges } from '#/documents/SavedDocument';
import { saveAndAudit } from '#/documents/saveAndAudit';
import { useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { useMenuSteps } from '#/documents/useMenuSteps';
import { navigate } from '#/services/navigation/rootNavigation';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { useMay } from '#/services/rights/may';
import { $t } from '#/services/text/intl';
import { type BranchProcessOrder, branchProcessSlice } from '#/trade/production/receipt/branchProcess';
import { deleteBranchProcess, PROCESS_AUDIT, PROCESS_DELETE } from '#/trade/production/receipt/branchProcessService';
import { MadeGoods, madeGoodsRemoval } from '#/trade/production/receipt/MadeGoods';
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

export type { DocumentParams as Params } from '#/services/navigation/routes';

const LIST = 'vio/branch-process/orders';

/** Shows the whole document about made goods. */
function ProcessOrder() {
  const process = useProcess();
  const order = useProcessOrder(process);
  const mayAudit = useMay(PROCESS_AUDIT);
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
  return (
    <KeepChanges document={process}>
      <MadeGoods
        order={order}
        keyOf={({ itemNum, orderDetailNum = 0 }) => `${itemNum},${orderDetailNum}`}
        factsOf={({ itemSpec = '' }) => [$t({ defaultMessage: '规格：{itemSpec}' }, { itemSpec })]}
        onChange={(changes) => changeProcess(process, changes)}
        onSaveLine={(line) => saveProcessLine(process, line)}
        onRemoveLine={(line) => removeProcessLine(process, line)}
        onPressLine={(item) =>
          navigate('vio/branch-process/detail', { item, branchNum: order.branchNum, doc: process.key })
        }
        actions={(isReady) => saveAndAudit(submit, { mayAudit, disabled: !isReady })}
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
  const remove = madeGoodsRemoval<BranchProcessOrder>(LIST, {
    isOffered: ({ orderFid }) => mayDelete && !!orderFid,
    act: ({ orderFid }) => deleteBranchProcess({ orderFid }),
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
