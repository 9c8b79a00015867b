import { type LabelOptions, type LabelText, type PrintedLabel, plainText, textWidth } from '#/devices/labels/label';

interface Font {
  font: number;
  /** 0 prints the font in its normal size. */
  magnification: number;
  lineHeight: number;
}

const magnified = (times: number): Font => ({ font: 55, magnification: times, lineHeight: 16 * times });
const plain = (font: number, lineHeight: number): Font => ({ font, magnification: 0, lineHeight });

/** The fonts by the largest size that they are used for, in units of the smallest font. */
const LATIN: [upTo: number, font: Font][] = [
  [1, plain(55, 16)],
  [1.25, plain(3, 20)],
  [1.5, plain(1, 24)],
  [2, plain(4, 32)],
];

function getSize(size: number, text: string): Font {
  const times = size / 16;
  if (!/[\u4e00-\u9fff]/.test(text)) return LATIN.find(([upTo]) => times <= upTo)?.[1] ?? magnified(Math.round(times));
  return times > 1.25 && times < 2 ? plain(3, 24) : magnified(Math.round(times));
}

/** Returns the font of a text. One that is too long for its room on the label is printed smaller. */
function fontFor(text: string, size: number, room: number): Font {
  const font = getSize(size, text);
  return size > 16 && textWidth(text, font.lineHeight) > room ? fontFor(text, size - 1, room) : font;
}

/** Returns the commands that place a text. */
type PlaceText = (element: LabelText, font: Font, x: number, y: number) => string[];

/** Places a text by its estimated width. */
const placeByEstimate: PlaceText = ({ text, width, textAlign }, { font, lineHeight }, x, y) => {
  const free = width - text.length * lineHeight;
  const shift = { left: 0, center: Math.max(Math.round(free / 2), 0), right: Math.max(free, 0) }[textAlign];
  return [`TEXT ${font} 0 ${x + shift} ${y} ${text}`];
};

/** The printer itself aligns a text to the right. */
export const placeByPrinter: PlaceText = (element, font, x, y) =>
  element.textAlign === 'right'
    ? [`RIGHT ${x + element.width}`, `TEXT ${font.font} 0 0 ${y} ${element.text}`, 'LEFT']
    : placeByEstimate(element, font, x, y);

function textLines(element: LabelText, { width, left, top }: PrintedLabel, place: PlaceText): string[] {
  const text = plainText(element.text);
  // A text that the printer aligns may begin before its field.
  const growsLeft = place === placeByPrinter && element.textAlign === 'right';
  const font = fontFor(text, element.size, growsLeft ? element.x + element.width : width - left - element.x);
  const free = element.height - font.lineHeight;
  const shift = { top: 0, center: Math.round(free / 2), bottom: free }[element.verticalAlign];
  const lines = place({ ...element, text }, font, element.x + left, element.y + top + shift);
  const { magnification: times } = font;
  const sized = times ? [`SETMAG ${times} ${times}`, ...lines, 'SETMAG 1 1'] : lines;
  return element.bold ? ['SETBOLD 2', ...sized, 'SETBOLD 1'] : sized;
}

/** Returns one label in CPCL. */
export function writeCPCL(
  label: PrintedLabel,
  copies: number,
  { flip }: LabelOptions = {},
  place = placeByEstimate,
): string {
  const { height, left, top, texts, barcodes } = label;
  return [
    `! 0 203 203 ${height - 12} ${copies}`,
    ...texts.flatMap((text) => textLines(text, label, place)),
    ...barcodes.flatMap(({ drawText, x, y, height: tall, barcode }) => {
      const bars = (barHeight: number) =>
        `BARCODE 128 1 1 ${barHeight} ${left + x} ${top + y} ${plainText(barcode).trim()}`;
      return drawText ? ['BARCODE-TEXT 1 0 5', bars(tall - 29), 'BARCODE-TEXT OFF'] : ['BARCODE-TEXT OFF', bars(tall)];
    }),
    'SETMAG 0 0',
    'SETBOLD 0',
    'FORM',
    'PARTIAL-CUT',
    flip ? 'POPRINT' : 'PRINT',
  ]
    .map((line) => `${line}\r\n`)
    .join('');
}
