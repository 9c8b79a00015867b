import { scanItem } from '#/devices/scanner/scanItem';
import { getItemByBarCode } from '#/services/goods/goodsService';
import { getSession } from '#/services/session/session';
import { goodsLabel } from '#/trade/report/groups';
import type { GroupRow } from '#/trade/report/report';

/** Opens the first product of a scanned code like a pressed row, with a sound for the result. */
export const scanProduct = (code: string, open: (product: Pick<GroupRow, 'key' | 'label'>) => void) =>
  scanItem(
    getItemByBarCode(code, { branchNum: getSession().user.branchNum }, 'itemEnName'),
    ({ itemNum, itemName, itemEnName }) => open({ key: String(itemNum), label: goodsLabel(itemName, { itemEnName }) }),
    undefined,
    { changeMessageType: true },
  );
