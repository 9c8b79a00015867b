import { asksFirst, type Check, useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { enoughStock } from '#/screens/vio/transfer-out/enoughStock';
import { updateImages } from '#/services/commonService/images';
import { $t } from '#/services/intl';
import { getSession } from '#/services/session/session';
import { keepTransfer, needsLot } from '#/store/transferOut/transferDraft';
import type { TransferOutOrder } from '#/store/transferOut/transferOut';
import { saveTransferOutOrder } from '#/store/transferOut/transferOutService';

const hasDates: Check<TransferOutOrder> = ({ details }, { audit }) => {
  if (!audit || !getSession().setting.outOrderAuditCheckProductDate) return true;
  const line = details.find(({ itemProductDate }) => !itemProductDate);
  return !line || $t({ defaultMessage: '商品[{itemName}]未填写生产日期，不允许审核' }, { itemName: line.itemName });
};

const hasLots: Check<TransferOutOrder> = (order) => {
  const line = order.details.find((each) => !each.itemLotNumber && needsLot(each, order));
  return !line || $t({ defaultMessage: '商品{itemName}未选择批次，请选择后再提交' }, { itemName: line.itemName });
};

/** Further checks come before the question. */
export const useTransferSubmit = (onSaved: () => void, before: readonly Check<TransferOutOrder>[] = []) =>
  useDocumentSubmit<TransferOutOrder>({
    checks: [hasDates, hasLots, ...before, asksFirst(() => $t({ defaultMessage: '调出单' })), enoughStock],
    save: (order, audit) => saveTransferOutOrder(order, audit),
    follow: (orderFid, { images, branchNum }) =>
      updateImages('out_order_image', orderFid, images, { branchNum, appUserName: getSession().user.userName }),
    keep: keepTransfer,
    onSaved,
  });
