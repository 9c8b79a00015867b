import { linesOfGoods } from '#/documents/matchingLine';
import { getFullItemDetail } from '#/services/goods/goodsInfoService';
import { getItemLots } from '#/services/goods/goodsService';
import { gradeOfLine } from '#/services/goods/gradeOver';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import type { DocumentParams } from '#/services/navigation/routes';
import { hasFeature } from '#/services/session/features';
import { $t } from '#/services/text/intl';
import { newTransferLine, type Transfer, transferNeedsLot } from '#/trade/transfer/out/transferDocument';
import type { TransferOutLine } from '#/trade/transfer/out/transferOut';

export type TransferLineParams = DocumentParams &
  ({ goods: GoodsRecord; item?: undefined } | { item: TransferOutLine; goods?: undefined });

/** Returns the line of a product, or a new one, which is only stored when it is confirmed. */
const lineFor = (transfer: Transfer, goods: GoodsRecord): TransferOutLine =>
  linesOfGoods(transfer.get().order.details, goods)[0] ?? newTransferLine(transfer, goods);

const withGradePrice = (line: TransferOutLine, goods: GoodsRecord): TransferOutLine => {
  const grade = goods.itemCode === line.itemCode ? undefined : gradeOfLine(line, goods);
  return grade ? { ...line, itemRegularPrice: grade.itemGradeRegularPrice } : line;
};

/** Returns the data for the editor of a line: the line, its current goods, and their lots. */
export async function loadLine(transfer: Transfer, params: TransferLineParams) {
  const { order } = transfer.get();
  const { branchNum, outBranchNum, storehouseNum } = order;
  const opened = params.item ?? lineFor(transfer, params.goods);
  const isLotLine = transferNeedsLot(opened, order);
  const [goods, lots] = await Promise.all([
    getFullItemDetail(
      {
        itemNumString: String(opened.itemNum),
        branchNum,
        centerBranchNum: outBranchNum,
        storehouseNum,
        queryInventory: true,
        queryTransferPrice: true,
        findItemGrade: true,
        queryTransferOutInventory: hasFeature('transferOutInventory'),
      },
      ['itemInventoryQty', 'itemInventoryCostPrice', 'posItemGrades'],
    ),
    isLotLine ? getItemLots(opened.itemNum, storehouseNum) : ([] as LotRecord[]),
  ]);
  if (!goods) throw new Error($t({ defaultMessage: '未查询到相关商品, 请稍后再试' }));
  const lot = lots.find(({ lotNumber }) => lotNumber === opened.itemLotNumber);
  const line = withGradePrice(opened, goods);
  return { goods, isLotLine, line: lot ? { ...line, preItemUseRate: lot.lotRate } : line };
}
