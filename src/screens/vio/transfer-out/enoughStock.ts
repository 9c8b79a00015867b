import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { askAboutGoods } from '#/documents/askAboutGoods';
import type { Check } from '#/documents/useDocumentSubmit';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { keepTransfer } from '#/trade/transferOut/transferDraft';
import { cutToStock } from '#/trade/transferOut/transferLines';
import type { TransferOutOrder } from '#/trade/transferOut/transferOut';
import { checkOrder } from '#/trade/transferOut/transferOutService';

async function check({ orderFid, outBranchNum, storehouseNum, details }: TransferOutOrder, audit: boolean) {
  const toast = Toast.loading($t({ defaultMessage: '请稍等' }), 0, undefined, true);
  try {
    return await checkOrder({
      ...(orderFid && { orderFid }),
      branchNum: outBranchNum,
      itemDepartment: getSession().user.appUserDepartment,
      storehouseNum,
      requestOrderCheckItems: details.map(({ itemNum, itemUseRate, itemQty }) => ({
        itemNum,
        itemRate: itemUseRate,
        itemQty,
      })),
      audit,
    });
  } finally {
    removeOverlay(toast);
  }
}

/** Centres that lock their stock have to have the goods that leave. */
const isChecked = ({ outBranchNum }: TransferOutOrder): boolean => {
  const { setting, user } = getSession();
  return setting.enableInventoryLock && !!user.branchs.find(({ branchNum }) => branchNum === outBranchNum)?.branchRdc;
};

/** Asks the back office whether the goods are to be had. What is short can be cut, and is then looked at once more. */
export const enoughStock: Check<TransferOutOrder> = async (order, { audit }) => {
  if (!isChecked(order)) return true;
  const { checkType, itemNums = [] } = await check(order, audit);
  if (!checkType || checkType === '校验成功') return true;
  const names = itemNums.map(({ itemName }) => itemName);
  // Nothing leaves on the word of a check that nobody knows.
  if (checkType !== '可用库存校验失败') return [checkType, names.join('、')].filter(Boolean).join('：');
  const cuts = await askAboutGoods($t({ defaultMessage: '下列商品超过可用库存，是否将数量调整成最大可用库存' }), names);
  if (cuts) keepTransfer({ ...order, details: cutToStock(order.details, itemNums) });
  return false;
};
