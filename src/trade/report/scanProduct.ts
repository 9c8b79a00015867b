import { scanItem } from '#/devices/scanner/scanItem';
import { getItemByBarCode } from '#/services/goods/goodsService';
import { getSession } from '#/services/session/session';
import { goodsLabel } from '#/trade/report/groups';
import type { GroupRow } from '#/trade/report/report';

interface Options {
  /** Asks which one is meant where several products have the code. Otherwise the first is taken. */
  asks?: boolean;
}

/** Opens the product of a scanned code as if its row had been pressed, and says aloud whether there is one. */
export const scanProduct = (
  code: string,
  open: (product: Pick<GroupRow, 'key' | 'label'>) => void,
  { asks = false }: Options = {},
) =>
  scanItem(
    getItemByBarCode(code, { branchNum: getSession().user.branchNum }, 'itemEnName'),
    ({ itemNum, itemName, itemEnName }) => open({ key: String(itemNum), label: goodsLabel(itemName, { itemEnName }) }),
    asks ? code : undefined,
    { multiple: asks, changeMessageType: true },
  );
