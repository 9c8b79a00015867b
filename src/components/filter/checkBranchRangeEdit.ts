import { Modal } from '#/components/overlay/Modal';
import { type Applied, type BranchDocument, isInBranchRange } from '#/services/branch/branchRange';
import { $t } from '#/services/text/intl';

interface Options extends Applied {
  /** Shows a message when the document may not be edited. */
  needAlert?: boolean;
  /** False skips the check. */
  condition?: () => boolean;
  /** Added to the end of the message. */
  tips?: string;
}

/** Returns whether a document belongs to the branches that the user may edit. */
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
