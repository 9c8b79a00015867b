import { type LabelOptions, type LabelText, type PrintedLabel, plainText, textWidth } from '#/devices/labels/label';

export interface TSCOptions extends LabelOptions {
  /** The printer has a larger font of its own, and can't align texts. */
  isGpPrint1524?: boolean;
}

/** A quote would end the text, so it is replaced by the full-width one, which looks the same on paper. */
const quoted = (text: string): string => `"${plainText(text).replaceAll('"', '＂')}"`;

const ALIGNMENT = { left: 0, center: 2, right: 3 };

function textLine(element: LabelText, { left, top, ...label }: PrintedLabel, isGpPrint1524?: boolean): string {
  const { text, width, height, textAlign, verticalAlign } = element;
  const font = isGpPrint1524 ? 24 : 16;
  const start = left + element.x;
  const behind = label.width - start;
  // An aligned text may begin before its field.
  const room = {
    left: behind,
    center: Math.min(2 * start + width, 2 * behind - width),
    right: start + width,
  }[textAlign];
  // A text that is too long for the label is printed smaller. One that is magnified 0 times would be left out.
  const most = Math.floor(room / (textWidth(text, font) || 1));
  const size = Math.max(Math.min(element.size, most * 16), 16);
  const times = Math.floor(size / 16);
  // A printer that can't align a text needs the place where it begins.
  const free = isGpPrint1524 ? width - textWidth(text, font * times) : width;
  const x = Math.max(start + { left: 0, center: Math.floor(free / 2), right: free }[textAlign], 0);
  const y = element.y + top + { top: 0, center: Math.round((height - size) / 2), bottom: height - size }[verticalAlign];
  return isGpPrint1524
    ? `TEXT ${x},${y},"TSS24.BF2",0,${times},${times},${quoted(text)}`
    : `TEXT ${x},${y},"cnmirel",0,${times},${times},${ALIGNMENT[textAlign]},${quoted(text)}`;
}

/** Returns the width of a barcode in its thinnest bars. Each symbol has 11, and two digits share one. */
function thinBars(code: string): number {
  const symbols = code.match(/\d\d|./g) ?? [];
  // Between pairs of digits and single characters, a further symbol changes the alphabet.
  const alphabets = new Set(symbols.map(({ length }) => length)).size;
  return 11 * (symbols.length + alphabets + 1) + 13;
}

/** The height of the digits that these printers write below each code. */
const DIGITS = 29;

/** Returns one label in TSC. */
export function writeTSC(label: PrintedLabel, copies: number, { flip, isGpPrint1524 }: TSCOptions = {}): string {
  const { width, height, left, top, texts, barcodes } = label;
  return [
    'CODEPAGE 936',
    `SIZE ${width} DOT,${height} DOT`,
    'BLINE 3 mm, 0',
    `DIRECTION ${flip ? 0 : 1}`,
    'CLS',
    ...texts.map((text) => textLine(text, label, isGpPrint1524)),
    ...barcodes.map(({ x, y, height: tall, drawText, barcode }) => {
      const code = barcode.trim();
      // At the lower edge of the label the bars leave room for their digits.
      const room = height - top - y - DIGITS;
      const bars = drawText && room > tall / 2 ? Math.min(tall, room) : tall;
      // A code that is cut off at the label's edge can't be scanned.
      const bar = left + x + 2 * thinBars(code) > width ? 1 : 2;
      return `BARCODE ${left + x},${top + y},"128",${bars},2,0,${bar},${bar},${quoted(code)}`;
    }),
    `PRINT 1,${copies}`,
  ]
    .map((line) => `${line}\r\n`)
    .join('');
}
