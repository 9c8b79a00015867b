import { askAboutGoods } from '#/documents/askAboutGoods';
import type { DocumentCheck } from '#/documents/savedKind';
import { quantityChanges } from '#/services/documents/statistics';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { cutTransferToStock } from '#/trade/transfer/out/transferLines';
import type { TransferOutOrder, TransferOutState } from '#/trade/transfer/out/transferOut';
import { checkTransferStock } from '#/trade/transfer/out/transferOutService';

const askStock = ({ orderFid, outBranchNum, storehouseNum, details }: TransferOutOrder, audit?: boolean) =>
  checkTransferStock({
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

/** Distribution centres check the stock before goods leave if the account set locks inventory. */
const isChecked = ({ outBranchNum }: TransferOutOrder): boolean => {
  const { setting, user } = getSession();
  return setting.enableInventoryLock && !!user.branchs.find(({ branchNum }) => branchNum === outBranchNum)?.branchRdc;
};

const isPassed = (checkType?: string): boolean => !checkType || checkType === '校验成功';

/** Returns whether the stock suffices for an order that can no longer be changed. */
export const passesStockCheck = async (order: TransferOutOrder): Promise<boolean> =>
  !isChecked(order) || isPassed((await askStock(order)).checkType);

/**
 * Asks the back office for the available stock. The user can let higher quantities be cut to it. The save then stops,
 * so that the user sees the new quantities first.
 */
export const enoughStock: DocumentCheck<TransferOutState> = async ({ order }, { audit }) => {
  if (!isChecked(order)) return true;
  const { checkType, itemNums = [] } = await askStock(order, audit);
  if (isPassed(checkType)) return true;
  const names = itemNums.map(({ itemName }) => itemName);
  // An unknown check result blocks the save.
  if (checkType !== '可用库存校验失败')
    return [checkType, names.join($t({ defaultMessage: '、' }))].filter(Boolean).join($t({ defaultMessage: '：' }));
  const details = cutTransferToStock(order.details, itemNums);
  const message = $t({ defaultMessage: '下列商品超过可用库存，是否将数量调整成最大可用库存' });
  const isAgreed = await askAboutGoods(message, quantityChanges(itemNums, order.details, details));
  return isAgreed && { doc: { order: { ...order, details } }, next: 'stop' };
};
