import { choose } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { Toast } from '#/components/overlay/Toast';
import { orNone } from '#/components/text/orNone';
import { Scanner } from '#/devices/scanner/Scanner';
import type { Changed } from '#/services/documents/changeLine';
import { keyWithUnit } from '#/services/documents/lineKey';
import { bearsCode } from '#/services/goods/barcode';
import { getItemByBarCode } from '#/services/goods/goodsService';
import { messageOf } from '#/services/http/reply';
import { round } from '#/services/numbers/round';
import { groupBy } from '#/services/platform/groupBy';
import { within } from '#/services/platform/within';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { arrivingTransfers } from '#/trade/transfer/in/receiptLines';
import { piecesToCome, type ReceivedLine } from '#/trade/transfer/in/receivedLine';
import { receivedProblem } from '#/trade/transfer/in/receivedProblem';

const linesWithCode = (lines: readonly ReceivedLine[], code: string): ReceivedLine[] =>
  lines.filter(({ itemBarcodes, wmsBarcode }) => bearsCode(itemBarcodes, code) || bearsCode(wmsBarcode, code));

/** Equal for the lots of the same goods. */
const goodsKey = (line: ReceivedLine): string => keyWithUnit({ ...line, itemLotNumber: undefined });

async function findLine(lines: readonly ReceivedLine[], code: string): Promise<ReceivedLine> {
  const query = { branchNum: getSession().user.branchNum, checkWmsBarCode: true };
  const asked = within(10_000, getItemByBarCode(code, query), $t({ defaultMessage: '网络异常, 请稍后再试' }));
  const goods = await during($t({ defaultMessage: '加载中' }), asked);
  if (!goods.length) throw new Error($t({ defaultMessage: '条码{code}无匹配商品' }, { code }));
  const byGoods = groupBy(linesWithCode(lines, code), goodsKey);
  const found = [...byGoods.values()].map(([first]) => first!);
  const options = found.map((line) => ({ label: `${line.itemName}[${orNone(line.itemUseUnit)}]`, value: line }));
  const line = found.length > 1 ? await choose($t({ defaultMessage: '选择商品' }), options) : found[0];
  if (!line) throw new Error($t({ defaultMessage: '商品{code}不在清单中' }, { code }));
  return line;
}

/** Asks for the lot if the goods have arrived in several. */
async function chooseLot(lines: readonly ReceivedLine[], line: ReceivedLine): Promise<ReceivedLine | undefined> {
  const lots = lines.filter((other) => goodsKey(other) === goodsKey(line));
  if (lots.length < 2) return line;
  return choose(
    $t({ defaultMessage: '选择批次' }),
    lots.map((lot) => ({ label: lot.itemLotNumber || '--', value: lot })),
    line.itemName,
  );
}

/** Returns the line for a scanned code, or undefined after a message if there is none. */
export async function scannedTransferLine(
  lines: readonly ReceivedLine[],
  code: string,
): Promise<ReceivedLine | undefined> {
  let found: ReceivedLine;
  try {
    found = await findLine(lines, code);
  } catch (error) {
    Toast.fail(messageOf(error));
    void Scanner.error();
    return undefined;
  }
  void Scanner.success();
  const line = await chooseLot(lines, found);
  if (line && hasArrived(line) && !arrivingTransfers.isOnlyFree(line)) {
    Toast.info($t({ defaultMessage: '该商品已经全部调入' }));
    return undefined;
  }
  return line;
}

/** Whether the whole line was received before. */
export const hasArrived = ({ outOrderDetailInQty = 0, maxItemQty = 0 }: ReceivedLine): boolean =>
  Math.abs(outOrderDetailInQty) >= Math.abs(maxItemQty);

/** Returns the counted line. No more can be received than is still to come. */
export function cutToExpected({ line, problem }: Changed<ReceivedLine>): Changed<ReceivedLine> & { isCut: boolean } {
  const most = piecesToCome(line) ?? arrivingTransfers.expected(line).useQty;
  const received = Math.abs(line.itemUseQty);
  // The screen shows three decimals, so 0.417 boxes are all of 10 cartons.
  const isCut = received > Math.abs(round(most, 3));
  if (line.itemUseQty * most < 0 || received <= Math.abs(most))
    return { line, problem: receivedProblem(line) ?? problem, isCut: false };
  return { ...arrivingTransfers.count(line, { useQty: most }), isCut };
}
