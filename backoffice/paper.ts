import { TextDecoder } from 'node:util';

/** A character on a receipt. Positions and sizes are in dots. */
interface Glyph {
  character: string;
  x: number;
  wide: number;
  tall: number;
  bold: boolean;
}
interface Receipt {
  width: number;
  lines: { glyphs: Glyph[]; height: number }[];
}

const [COLUMN, LETTER, SPACING, TAB] = [12, 24, 30, 8];
const HEAD = 576;
const MARGIN = 24;
const SCALE = 2 / 3;
/** The number of bytes after a command, by its first two bytes; one for others. */
const ARGUMENTS: Record<string, number> = { '\u001b@': 0, '\u001b2': 0, '\u001dW': 2, '\u001dL': 2 };
const gbk = new TextDecoder('gbk');

/** Reads the bytes of a thermal printer: text in one or two columns, line breaks and tab stops. */
export function readPaper(bytes: Uint8Array): Receipt {
  const lines: Receipt['lines'] = [];
  // Layouts of the back office don't set the width, which is recognised by a long rule.
  let width = Buffer.from(bytes).includes('-'.repeat(48)) ? HEAD : 32 * COLUMN;
  let [align, bold, wide, tall, spacing] = [0, false, 1, 1, SPACING];
  let glyphs: Glyph[] = [];
  let x = 0;

  const feed = () => {
    const letters = glyphs.filter(({ character }) => character !== ' ').map((glyph) => glyph.tall * LETTER);
    const left = ((width - x) * align) / 2;
    lines.push({
      glyphs: glyphs.map((glyph) => ({ ...glyph, x: glyph.x + left })),
      height: Math.max(spacing, ...letters),
    });
    [glyphs, x] = [[], 0];
  };
  const print = (character: string, columns: number) => {
    if (x + columns * COLUMN * wide > width) feed();
    glyphs.push({ character, x, wide, tall, bold });
    x += columns * COLUMN * wide;
  };
  const obey = (command: string, [value = 0, high = 0]: Uint8Array) => {
    if (command === '\u001b@') [align, bold, wide, tall, spacing] = [0, false, 1, 1, SPACING];
    else if (command === '\u001ba') align = value;
    else if (command === '\u001bE') bold = value > 0;
    else if (command === '\u001b3') spacing = value;
    else if (command === '\u001b2') spacing = SPACING;
    else if (command === '\u001d!') [wide, tall] = [(value >> 4) + 1, (value & 15) + 1];
    else if (command === '\u001dW') width = Math.min(value + high * 256, HEAD);
  };

  for (let at = 0; at < bytes.length; at++) {
    const byte = bytes[at]!;
    if (byte === 27 || byte === 29) {
      const command = String.fromCharCode(byte, bytes[at + 1] ?? 0);
      const count = ARGUMENTS[command] ?? 1;
      obey(command, bytes.slice(at + 2, at + 2 + count));
      at += 1 + count;
    } else if (byte === 10) feed();
    else if (byte === 9) {
      // At the end of a full line a tab belongs to the next one.
      if (x >= width) feed();
      x = Math.min((Math.floor(x / COLUMN / TAB) + 1) * TAB * COLUMN, width);
    } else if (byte > 128) print(gbk.decode(bytes.slice(at, ++at + 1)), 2);
    else if (byte >= 32) print(String.fromCharCode(byte), 1);
  }
  if (glyphs.length) feed();
  return { width, lines };
}

const lookOf = ({ wide, tall, bold }: Glyph) => `${wide} ${tall} ${bold ? 'bold' : 'normal'}`;
export const escaped = (text: string) => text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');

/** Draws the paper as a picture whose text can be searched and copied. */
export function drawReceipt(bytes: Uint8Array): string {
  const { width, lines } = readPaper(bytes);
  let bottom = 0;
  const texts = lines.flatMap(({ glyphs, height }) => {
    bottom += height;
    const looks = new Set(glyphs.map(lookOf));
    return [...looks].map((look) => {
      const [wide, tall, weight] = look.split(' ');
      const alike = glyphs.filter((glyph) => lookOf(glyph) === look);
      const places = alike.map(({ x }) => x / Number(wide)).join(' ');
      const text = escaped(alike.map(({ character }) => character).join(''));
      const place = `translate(0 ${bottom - 6}) scale(${wide} ${tall})`;
      return `<text transform="${place}" font-weight="${weight}" x="${places}">${text}</text>`;
    });
  });
  const box = `-${MARGIN} -${MARGIN} ${width + 2 * MARGIN} ${bottom + 2 * MARGIN}`;
  return `<svg viewBox="${box}" width="${(width + 2 * MARGIN) * SCALE}">${texts.join('')}</svg>`;
}
