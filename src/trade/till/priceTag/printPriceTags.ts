import { confirm, Stopped } from '#/components/overlay/ask';
import { during } from '#/components/overlay/during';
import { type LegacyTemplate, printGoods } from '#/devices/labels/legacyPriceTag';
import { priceTagVersionRead } from '#/devices/labels/priceTagTemplateApi';
import { labelObstacle, prepareTags, printLabels } from '#/devices/labels/useStandardPrinter';
import { leadToSetting } from '#/devices/printing/leadToSetting';
import { canPrintPictures, printPictures } from '#/devices/printing/printPictures';
import { sum } from '#/services/numbers/round';
import { getPriceTagConfig } from '#/services/partners/partners';
import { getSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { variantNum } from '#/trade/till/posVariant';
import { isAmong, readTagGoods, refuseMissing, type TagGoods, toLabelGoods } from '#/trade/till/priceTag/priceTagGoods';
import { MOST_TAGS } from '#/trade/till/priceTag/priceTagRequest';
import { getWebPriceTagImage } from '#/trade/till/retailBusinessService';

export interface PriceTagJob {
  /** The branch whose prices are printed. */
  branchNum: number;
  branchName: string;
  tags: readonly TagGoods[];
  /** The largest number of tags for templates of the older form. Default: the same as for others. */
  mostOfOlder?: number;
  /** Asks the user before a label printer starts. The print dialog of the system needs no question. */
  asksFirst?: boolean;
}

/** Returns the addresses in a reply of `getWebPriceTagImage`. */
export function picturesIn(answer: unknown): string[] {
  if (typeof answer !== 'string' || !answer) throw new Error($t({ defaultMessage: '未获取到价签数据' }));
  let found: unknown;
  try {
    found = JSON.parse(answer);
  } catch {
    throw new Error($t({ defaultMessage: '价签数据格式异常，请重试' }));
  }
  if (!Array.isArray(found)) throw new Error($t({ defaultMessage: '价签数据格式错误' }));
  if (!found.length) throw new Error($t({ defaultMessage: '未获取到价签图片' }));
  return found;
}

const onWire = (tag: TagGoods) => ({ ...variantNum(tag), print_nums: tag.copies || 1 });

/** Offers to open the printer settings if one is missing. */
async function passOrLead(obstacle: string | undefined): Promise<void> {
  if (!obstacle) return;
  await leadToSetting(obstacle, 'homepage/printer-setting');
  throw new Stopped();
}

/** Prints pictures from the back office through the print dialog of the system. */
async function printDrawn({ branchNum, tags }: PriceTagJob): Promise<void> {
  if (!canPrintPictures) throw new Error($t({ defaultMessage: '当前APP版本不支持网页价签打印功能，请更新到最新版本' }));
  const { preferences, user } = getSession();
  const report_id = preferences.labelType.webPriceTag ?? '';
  await passOrLead(
    report_id ? undefined : $t({ defaultMessage: '未设置网页价签打印格式，请前往设置里的打印机设置配置模板' }),
  );
  const answer = await getWebPriceTagImage({
    branch_num: branchNum,
    report_id,
    system_book_code: user.bookCode,
    pos_variants: tags.map(onWire),
  });
  await printPictures(picturesIn(answer));
}

async function printOlder(job: PriceTagJob, reportId: string): Promise<void> {
  const { branchNum, branchName, mostOfOlder = MOST_TAGS } = job;
  const tags = job.tags.filter(({ copies }) => copies > 0);
  if (!tags.length) throw new Error($t({ defaultMessage: '数量不可以小于0' }));
  if (sum(tags.map(({ copies }) => copies)) > mostOfOlder)
    throw new Error($t({ defaultMessage: '数量不可以超过{most}' }, { most: mostOfOlder }));
  const config = await getPriceTagConfig(reportId);
  if (!config) throw new Error($t({ defaultMessage: '报表格式为空' }));
  const { jasperReport } = JSON.parse(config) as { jasperReport?: LegacyTemplate };
  if (!jasperReport) throw new Error($t({ defaultMessage: '无法获取打印格式' }));
  const { printer, flipPrint } = getSession().preferences;
  const goods = toLabelGoods(await readTagGoods(branchNum, tags));
  await printGoods(printer, jasperReport, goods, { flip: flipPrint, user: { branchName } });
}

async function printStandard({ branchNum, tags }: PriceTagJob, reportId: string): Promise<void> {
  const material = await prepareTags({ branchNum, reportId, items: tags.map(onWire) });
  // If the layout itself is missing, the goods aren't named as the cause.
  if (material.template) refuseMissing(tags, isAmong(material.items ?? []));
  await printLabels(material);
}

/**
 * Prints price tags in the mode of the device: on a label printer, with a standard or an older template, or through the
 * print dialog of the system. Throws when nothing was printed. Returns false when only the user can tell whether the
 * tags were printed.
 */
export async function printPriceTags(job: PriceTagJob): Promise<boolean> {
  if (sum(job.tags.map(({ copies }) => copies)) > MOST_TAGS)
    throw new Error($t({ defaultMessage: '单次最多打印50张' }));
  const { priceTagPrintMode, labelType } = getSession().preferences;
  if (priceTagPrintMode !== 'app') {
    await printDrawn(job);
    return false;
  }

  const reportId = labelType.priceTag ?? '';
  await passOrLead(labelObstacle(reportId));
  if (job.asksFirst && !(await confirm($t({ defaultMessage: '请确认是否打印?' })))) throw new Stopped();
  const isStandard = await priceTagVersionRead({ report_id: reportId });
  await (isStandard
    ? during($t({ defaultMessage: '标准格式打印中' }), printStandard(job, reportId))
    : during($t({ defaultMessage: '打印中' }), printOlder(job, reportId)));
  return true;
}
