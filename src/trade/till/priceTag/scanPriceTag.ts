import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';
import { Scanner } from '#/devices/scanner/Scanner';
import { messageOf } from '#/services/http/reply';
import { $t } from '#/services/text/intl';
import { askForTags, draftedTags, type PriceTagLine } from '#/trade/till/priceTag/priceTagDraft';
import { priceTagGoods, toPriceTagLine } from '#/trade/till/priceTag/priceTagGoods';

async function findGoods(code: string) {
  const toast = Toast.loading($t({ defaultMessage: '加载中' }), 0);
  try {
    const [goods] = await priceTagGoods.getItemByScan(code);
    if (!goods) throw new Error($t({ defaultMessage: '条码{code}无匹配商品' }, { code }));
    return goods;
  } finally {
    removeOverlay(toast);
  }
}

/** Adds one tag for scanned goods, and plays a sound for success or failure. Returns nothing when no tag was added. */
export async function scanPriceTag(code: string): Promise<PriceTagLine | undefined> {
  try {
    const line = await toPriceTagLine(await findGoods(code), code);
    if (!line) return undefined;
    if (draftedTags(line)) throw new Error($t({ defaultMessage: '重复商品' }));
    askForTags(line, 1);
    void Scanner.success();
    return line;
  } catch (error) {
    void Scanner.error();
    Toast.fail(messageOf(error), 2);
    return undefined;
  }
}
