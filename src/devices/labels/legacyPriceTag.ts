import dayjs from 'dayjs';
import { placeByPrinter, writeCPCL } from '#/devices/labels/cpcl';
import {
  isGpPrint1524,
  type LabelOptions,
  type LabelText,
  type PrintedLabel,
  speaksTSC,
  toDots,
} from '#/devices/labels/label';
import { sendLabels } from '#/devices/labels/sendLabels';
import { type TSCOptions, writeTSC } from '#/devices/labels/tsc';
import type { GoodsGrade, GoodsRecord } from '#/services/goods/records';
import { isKilogram } from '#/services/goods/units';
import { product, round } from '#/services/numbers/round';
import type { BluetoothDevice } from '#/services/session/preferences';

interface ReportElement {
  x?: number;
  y?: number;
  width?: number;
  height?: number;
}

interface TextEntry {
  reportElement: ReportElement;
  box?: { topPadding?: number; rightPadding?: number; bottomPadding?: number; leftPadding?: number };
  textElement?: {
    font?: { size?: number; isBold?: boolean };
    textAlignment?: 'Left' | 'Center' | 'Right';
    verticalAlignment?: 'Top' | 'Middle' | 'Bottom';
  };
}

interface BarcodeEntry {
  reportElement: ReportElement;
  'jr:barbecue'?: { type?: string; drawText?: boolean; 'jr:codeExpression'?: string };
}

/** A single entry is no list. */
type Entries<Entry> = Entry | Entry[] | undefined;

interface Band {
  componentElement?: Entries<BarcodeEntry>;
  staticText?: Entries<TextEntry & { text?: string }>;
  textField?: Entries<TextEntry & { textFieldExpression?: string }>;
}

/** A label layout of the report form, with 72 points an inch. */
export interface LegacyTemplate {
  pageWidth: number;
  pageHeight: number;
  leftMargin?: number;
  topMargin?: number;
  detail: { band: Entries<Band> };
}

type LabelData = Record<string, unknown>;

const listOf = <Entry>(entries: Entries<Entry>): Entry[] =>
  entries === undefined ? [] : ([entries].flat() as Entry[]);
const dots = toDots(72);

/** Replaces "$F{path}" and the blanks around it with the data. An unknown path stays in the text. */
function fill(text: string, data: LabelData): string {
  return text.replace(/\s*\$F\{([^{}]+)\}\s*/g, (written, path: string) => {
    const value = path
      .split(/[.[\]]+/)
      .filter(Boolean)
      .reduce<unknown>((found, key) => (found as LabelData | undefined)?.[key], data);
    return value === undefined ? written : String(value ?? '');
  });
}

const ALIGN = { Left: 'left', Center: 'center', Right: 'right' } as const;
const VERTICAL = { Top: 'top', Middle: 'center', Bottom: 'bottom' } as const;

function labelText({ reportElement, box = {}, textElement = {} }: TextEntry, text: string): LabelText {
  const { x = 0, y = 0, width = 0, height = 0 } = reportElement;
  const { topPadding = 0, rightPadding = 0, bottomPadding = 0, leftPadding = 0 } = box;
  return {
    x: dots(x + leftPadding),
    y: dots(y + topPadding),
    width: dots(width - leftPadding - rightPadding),
    height: dots(height - topPadding - bottomPadding),
    size: dots(textElement.font?.size),
    bold: textElement.font?.isBold === true,
    textAlign: ALIGN[textElement.textAlignment ?? 'Left'] ?? 'left',
    verticalAlign: VERTICAL[textElement.verticalAlignment ?? 'Top'] ?? 'top',
    text,
  };
}

function labelOf(template: LegacyTemplate, data: LabelData): PrintedLabel {
  const bands = listOf(template.detail.band);
  const barcodes = bands.flatMap((band) =>
    listOf(band.componentElement).flatMap(({ reportElement, 'jr:barbecue': barcode }) =>
      barcode
        ? {
            x: dots(reportElement.x),
            y: dots(reportElement.y),
            width: dots(reportElement.width),
            height: dots(reportElement.height),
            drawText: !!barcode.drawText,
            barcode: fill(barcode['jr:codeExpression'] ?? '', data),
          }
        : [],
    ),
  );
  const texts = bands.flatMap((band) => [
    ...listOf(band.staticText).flatMap((entry) => (entry.text ? labelText(entry, entry.text) : [])),
    ...listOf(band.textField).flatMap((entry) =>
      entry.textFieldExpression ? labelText(entry, fill(entry.textFieldExpression, data)) : [],
    ),
  ]);
  return {
    width: dots(template.pageWidth),
    height: dots(template.pageHeight),
    left: dots(template.leftMargin),
    top: dots(template.topMargin),
    texts,
    barcodes,
  };
}

/** The dots across the print head. Narrower labels are centred. */
const PRINT_HEAD = 576;

export function getCPCL(template: LegacyTemplate, data: LabelData, copies: number, options: LabelOptions = {}): string {
  const label = labelOf(template, data);
  const margin = Math.round((PRINT_HEAD - label.width) / 2);
  const centred = { ...label, left: label.left + margin, width: label.width + margin };
  return writeCPCL(centred, copies, options, placeByPrinter);
}

export const getTSC = (template: LegacyTemplate, data: LabelData, copies: number, options: TSCOptions = {}): string =>
  writeTSC(labelOf(template, data), copies, options);

/** Goods with the number of their labels. */
export interface LabelGoods {
  item: GoodsRecord & {
    itemBranchSalePrice2?: number;
    itemBranchSalePrice3?: number;
    itemBranchSalePrice4?: number;
  };
  itemAmount: number;
  gradeItem?: GoodsGrade;
}

const gradeOver = ({ item, gradeItem: grade }: LabelGoods): LabelGoods['item'] =>
  grade
    ? {
        ...item,
        itemName: grade.itemGradeName,
        itemBarcode: grade.itemGradeBarcode,
        itemBranchSalePrice: grade.itemGradeRegularPrice,
        itemBranchSalePrice2: grade.itemGradeLevel2Price,
        itemBranchSalePrice3: grade.itemGradeLevel3Price,
        itemBranchSalePrice4: grade.itemGradeLevel4Price,
        itemCode: grade.itemGradeCode,
        itemUnit: grade.itemGradeUnit || item.itemUnit,
      }
    : item;

/** Returns a price split into large yuan and small cents. A missing price isn't shown as 0. */
function splitPrice(name: string, price: number | undefined, halved: boolean): LabelData {
  const shown = price === undefined ? '--' : round(halved ? product(price, 0.5) : price, 2, 'halfUp').toFixed(2);
  const [yuan, cents = ''] = shown.split('.');
  return {
    [`GJItemBranch${name}PriceInteger`]: cents ? `${yuan}.` : yuan,
    [`GJItemBranch${name}PricePoint`]: cents,
  };
}

/**
 * Returns the data for labels of the report form. Goods sold by the kilogram show the price of a 斤, half a kilogram.
 */
export function labelData(goods: LabelGoods, branchName: string): LabelData {
  const item = gradeOver(goods);
  const halved = isKilogram(item.itemUnit);
  return {
    ...item,
    branchName,
    createTime: dayjs().format('YYYY-MM-DD HH:mm:ss'),
    UZVItemUnit: halved ? '斤' : item.itemUnit,
    ...splitPrice('Regular', item.itemBranchSalePrice, halved),
    ...splitPrice('Level2', item.itemBranchSalePrice2, halved),
    ...splitPrice('Level3', item.itemBranchSalePrice3, halved),
    ...splitPrice('Level4', item.itemBranchSalePrice4, halved),
  };
}

/** Returns labels of the report form in the language of the printer. */
export const legacyLabels = (
  printerName: string,
  template: LegacyTemplate,
  data: LabelData,
  copies: number,
  { flip }: LabelOptions,
): string =>
  speaksTSC(printerName)
    ? getTSC(template, data, copies, { flip, isGpPrint1524: isGpPrint1524(printerName) })
    : getCPCL(template, data, copies, { flip });

/** Returns the labels of all goods, one program after the other. */
const goodsLabels = (
  printerName: string,
  template: LegacyTemplate,
  goods: LabelGoods[],
  { flip, branchName }: LabelOptions & { branchName: string },
): string[] =>
  goods.map((each) => legacyLabels(printerName, template, labelData(each, branchName), each.itemAmount, { flip }));

/** Prints the labels of all goods in one job. */
export async function printGoods(
  printer: BluetoothDevice,
  template: LegacyTemplate,
  goods: LabelGoods[],
  { flip, user }: LabelOptions & { user: { branchName: string } },
): Promise<void> {
  const labels = goodsLabels(printer.name, template, goods, { flip, branchName: user.branchName });
  await sendLabels(printer.id, labels);
}
