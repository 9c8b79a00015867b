import { choose } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { tellFailure } from '#/components/overlay/tellFailure';
import { chooseLot } from '#/components/picker/selectLotItems';
import { Scanner } from '#/devices/scanner/Scanner';
import { scanItem } from '#/devices/scanner/scanItem';
import { countedKey } from '#/services/documents/lineKey';
import { bearsCode, findByEitherForm } from '#/services/goods/barcode';
import { getItemLots } from '#/services/goods/goodsService';
import { isLotItem } from '#/services/goods/isLotItem';
import type { GoodsRecord, LotRecord } from '#/services/goods/records';
import { messageOf } from '#/services/http/reply';
import { stateOf } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { findScannedInCatalogue, kitFor } from '#/trade/stock/count/catalogueQueries';
import { counting } from '#/trade/stock/count/countDocument';
import { type StockTakingLine, stockTakingSlice } from '#/trade/stock/count/stockTaking';
import { type CountedGoods, createCountLine, inLot } from '#/trade/stock/count/stockTakingLines';
import { withinReach } from '#/trade/stock/count/withinReach';

const WITH_EMPTY = 2;

/** Asks for the lot to count. Returns undefined when the user cancels. Without a network the line has no lot. */
async function lotOf(goods: GoodsRecord): Promise<{ lot?: LotRecord } | undefined> {
  const { itemNum, itemCostMode } = goods;
  const { branchNum, storehouseNum } = counting.get().order;
  if (!isLotItem({ itemCostMode, branchNum })) return {};
  const found = withinReach(() => getItemLots(itemNum, storehouseNum, WITH_EMPTY));
  const lots = await during($t({ defaultMessage: '加载中' }), found);
  if (!lots) return {};
  const lot = await chooseLot(goods, lots);
  return lot && { lot };
}

/** Returns the order's line for a product, or a new one that isn't in the order yet. */
async function lineFor(goods: CountedGoods): Promise<StockTakingLine | undefined> {
  const chosen = await lotOf(goods);
  if (!chosen) return undefined;
  const loose: StockTakingLine = createCountLine(goods, counting.get().order.checkOrderUnit);
  const line = chosen.lot ? inLot(loose, chosen.lot) : loose;
  const key = countedKey(line);
  return counting.get().order.details.find((each) => countedKey(each) === key) ?? line;
}

/** Returns the line for a pressed product. Branches count the kit in place of its component. */
export async function openCountedLine(goods: CountedGoods): Promise<StockTakingLine | undefined> {
  try {
    return await lineFor(await kitFor(goods));
  } catch (error) {
    tellFailure(error);
    return undefined;
  }
}

const chooseLine = (lines: StockTakingLine[]): Promise<StockTakingLine | undefined> =>
  choose(
    lines.some(({ itemLotNumber }) => itemLotNumber)
      ? $t({ defaultMessage: '选择商品和批次' })
      : $t({ defaultMessage: '选择商品' }),
    lines.map((line) => ({ label: `${line.itemName}${line.itemLotNumber || ''}`, value: line })),
  );

/** Returns the line with a barcode. Asks if there are several, and shows a message if there is none. */
export async function findScannedLine(
  lines: readonly StockTakingLine[],
  code: string,
): Promise<StockTakingLine | undefined> {
  const found = lines.filter(({ itemBarcodes }) => bearsCode(itemBarcodes, code));
  if (!found.length) return Scanner.refuse($t({ defaultMessage: '条码无匹配商品' }));
  // Goods with the same name differ by their spec, lines of the same product by their lot.
  if (!found.some(({ itemLotNumber }) => itemLotNumber)) return scanItem(found, null, undefined, { multiple: true });
  void Scanner.success();
  return found.length > 1 ? chooseLine(found) : found[0];
}

/** Returns the goods of a code. An error says so if they may be missing because of an unfinished download. */
export async function findCountedGoods(...asked: Parameters<typeof findScannedInCatalogue>): Promise<CountedGoods[]> {
  const [counted, code, ...how] = asked;
  const found = await findByEitherForm(code, (each) => findScannedInCatalogue(counted, each, ...how));
  const { loading, count } = stateOf(stockTakingSlice);
  if (!found.length && loading) throw new Error($t({ defaultMessage: '正在下载商品资料, 请稍后再试' }));
  if (!found.length && count > 0 && count < 1) throw new Error($t({ defaultMessage: '商品档案更新失败，请重新下载' }));
  return found;
}

export type ScanMode = 'barcode' | 'code';

const noGoods = (code: string, mode: ScanMode): string =>
  mode === 'code'
    ? $t({ defaultMessage: '代码{code}无匹配商品' }, { code })
    : $t({ defaultMessage: '条码{code}无匹配商品' }, { code });

/** Returns the line of a saved order, which can't get new goods. */
async function savedLine(goods: CountedGoods[], code: string): Promise<StockTakingLine | undefined> {
  const isMeant = (line: StockTakingLine) =>
    bearsCode(line.itemBarcodes, code) ||
    goods.some(({ itemNum, itemCode }) => line.itemNum === itemNum && line.itemCode === itemCode);
  const lines = counting.get().order.details.filter(isMeant);
  if (!lines.length) throw new Error($t({ defaultMessage: '商品{code}不在盘点单中' }, { code }));
  return lines.length > 1 ? chooseLine(lines) : lines[0];
}

async function newOrderLine(goods: CountedGoods[]): Promise<StockTakingLine | undefined> {
  const options = goods.map((each) => ({ label: each.itemName, value: each }));
  const one = goods.length > 1 ? await choose($t({ defaultMessage: '选择商品' }), options) : goods[0];
  return one && lineFor(one);
}

/** Returns the line for a scanned or typed code, also without a network. A sound tells whether one was found. */
export async function scanCountedGoods(code: string, mode: ScanMode = 'barcode'): Promise<StockTakingLine | undefined> {
  try {
    const { order } = counting.get();
    const goods = await findCountedGoods(order, code, mode);
    if (!goods.length) throw new Error(noGoods(code, mode));
    const line = order.orderFid ? await savedLine(goods, code) : await newOrderLine(goods);
    if (line) void Scanner.success();
    return line;
  } catch (error) {
    return Scanner.refuse(messageOf(error));
  }
}
