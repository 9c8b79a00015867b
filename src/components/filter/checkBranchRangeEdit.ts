import { Modal } from '#/components/overlay/Modal';
import { type Applied, type BranchDocument, isInBranchRange } from '#/services/rules/branchRange';
import { $t } from '#/services/text/intl';

interface Options extends Applied {
  /** Says why not. */
  needAlert?: boolean;
  /** When false, the range doesn't matter. */
  condition?: () => boolean;
  /** Stands after the message. */
  tips?: string;
}

/** Before a document is edited: whether it belongs to branches that the user looks after. */
export function checkBranchRangeEdit(
  document: BranchDocument,
  { needAlert = true, condition = () => true, tips = '', ...applied }: Options = {},
): boolean {
  if (isInBranchRange(document, applied) || !condition()) return true;
  if (needAlert)
    Modal.alert(
      $t({ defaultMessage: '提示' }),
      $t({ defaultMessage: '请选择制单、应用门店均在自己管理范围内的单据进行操作' }) + tips,
    );
  return false;
}
