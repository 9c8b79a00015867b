import { asksFirst, type Check, useDocumentSubmit } from '#/documents/useDocumentSubmit';
import { enoughStock } from '#/screens/vio/transfer-out/enoughStock';
import { updateImages } from '#/services/commonService/images';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { keepTransfer, needsLot } from '#/trade/transferOut/transferDraft';
import type { TransferOutOrder } from '#/trade/transferOut/transferOut';
import { saveTransferOutOrder } from '#/trade/transferOut/transferOutService';

const hasDates: Check<TransferOutOrder> = ({ details }, { audit }) => {
  if (!audit || !getSession().setting.outOrderAuditCheckProductDate) return true;
  const line = details.find(({ itemProductDate }) => !itemProductDate);
  return !line || $t({ defaultMessage: '商品[{itemName}]未填写生产日期，不允许审核' }, { itemName: line.itemName });
};

const hasLots: Check<TransferOutOrder> = (order) => {
  const line = order.details.find((each) => !each.itemLotNumber && needsLot(each, order));
  return !line || $t({ defaultMessage: '商品{itemName}未选择批次，请选择后再提交' }, { itemName: line.itemName });
};

interface Options {
  onSaved: () => void;
  /** Further checks, which come before the question. */
  before?: readonly Check<TransferOutOrder>[];
  /** The goods are sold from the car that takes them. */
  isCarSale?: boolean;
}

export const useTransferSubmit = ({ onSaved, before = [], isCarSale = false }: Options) =>
  useDocumentSubmit<TransferOutOrder>({
    checks: [
      hasDates,
      hasLots,
      ...before,
      asksFirst(() => $t({ defaultMessage: '调出单' })),
      // What leaves by car is checked as if it were only saved.
      (order, step) => enoughStock(order, { ...step, audit: step.audit && !isCarSale }),
    ],
    save: (order, audit) => saveTransferOutOrder(order, audit, isCarSale),
    follow: (orderFid, { images, branchNum }) =>
      updateImages('out_order_image', orderFid, images, { branchNum, appUserName: getSession().user.userName }),
    keep: keepTransfer,
    onSaved,
  });
