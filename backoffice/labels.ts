import JsBarcode from 'jsbarcode';
import { escaped } from './paper';

interface Shape {
  x: number;
  y: number;
  /** In dots. */
  height: number;
  text: string;
  /** A barcode, with or without digits below it. */
  bars?: { width: number; digits: boolean };
  anchor?: 'start' | 'middle' | 'end';
  bold?: boolean;
}

/** A printed label, and the number of copies. */
interface Sheet {
  width: number;
  height: number;
  copies: number;
  shapes: Shape[];
}

/** Returns the bars of a code as digits, one for each module. */
export function modulesOf(text: string, format: 'CODE128' | 'EAN13'): string {
  const drawn: { encodings?: { data: string }[] } = {};
  JsBarcode(drawn, text, { format });
  return drawn.encodings?.map(({ data }) => data).join('') ?? '';
}

/** Returns the path of the bars, with `width` dots for each module. */
export const barsOf = (modules: string, width: number, height: number): string =>
  Array.from(modules.matchAll(/1+/g), ({ 0: bar, index }) => {
    const wide = bar.length * width;
    return `M${index * width} 0h${wide}v${height}h-${wide}z`;
  }).join('');

const HEAD = 576;
/** The heights of the fonts without magnification. */
const FONTS: Record<string, number> = { 55: 16, 3: 20, 1: 24, 4: 32 };

function readCPCL(program: string): Sheet {
  const sheet: Sheet = { width: HEAD, height: 0, copies: 1, shapes: [] };
  let [magnified, bold, digits, right] = [0, false, false, 0];
  for (const line of program.split('\r\n')) {
    const [command, ...rest] = line.split(' ');
    const numbers = rest.map(Number);
    if (command === '!') [sheet.height, sheet.copies] = [numbers[3]! + 12, numbers[4]!];
    else if (command === 'SETMAG') magnified = numbers[0]!;
    else if (command === 'SETBOLD') bold = numbers[0]! > 1;
    else if (command === 'RIGHT') right = numbers[0]!;
    else if (command === 'LEFT') right = 0;
    else if (command === 'BARCODE-TEXT') digits = rest[0] !== 'OFF';
    else if (command === 'TEXT') {
      const height = magnified > 1 ? magnified * 16 : FONTS[rest[0]!]!;
      const place = right ? { x: right, anchor: 'end' as const } : { x: numbers[2]! };
      sheet.shapes.push({ ...place, y: numbers[3]!, height, bold, text: rest.slice(4).join(' ') });
    } else if (command === 'BARCODE') {
      const [, width = 1, , height = 0, x = 0, y = 0] = numbers;
      sheet.shapes.push({ x, y, height, text: rest.slice(6).join(' '), bars: { width, digits } });
    }
  }
  return sheet;
}

function readTSC(program: string): Sheet {
  const sheet: Sheet = { width: 0, height: 0, copies: 1, shapes: [] };
  for (const line of program.split('\r\n')) {
    const [, command, rest = ''] = /^(\w+) ?(.*)$/.exec(line) ?? [];
    const [, text = ''] = /"([^"]*)"$/.exec(rest) ?? [];
    const numbers = rest.split(',').map((part) => Number.parseInt(part, 10));
    if (command === 'SIZE') [sheet.width, sheet.height] = [numbers[0]!, numbers[1]!];
    else if (command === 'PRINT') sheet.copies = numbers[1]!;
    else if (command === 'TEXT') {
      const [x = 0, y = 0, , , , tall = 1, align] = numbers;
      sheet.shapes.push({
        x,
        y,
        height: tall * 16,
        text,
        anchor: align === 2 ? 'middle' : align === 3 ? 'end' : undefined,
      });
    } else if (command === 'BARCODE') {
      const [x = 0, y = 0, , height = 0, , , width = 2] = numbers;
      sheet.shapes.push({ x, y, height, text, bars: { width, digits: true } });
    }
  }
  return sheet;
}

function draw({ x, y, height, text, bars, anchor = 'start', bold }: Shape): string {
  const words = (size: number, top: number) =>
    `<text x="${x}" y="${top + size * 0.85}" font-size="${size}" text-anchor="${anchor}"${bold ? ' font-weight="bold"' : ''}>${escaped(text)}</text>`;
  if (!bars) return words(height, y);
  const path = `<path transform="translate(${x} ${y})" d="${barsOf(modulesOf(text, 'CODE128'), bars.width, height)}"/>`;
  return path + (bars.digits ? words(20, y + height + 4) : '');
}

/** Whether a print job is a program for a label printer, by its first command. */
export const isLabelProgram = (text: string): boolean => /^(! 0 |CODEPAGE )/.test(text);

/** Draws labels, each as a picture. One dot is one pixel, so that the codes can be read. */
export const drawLabels = (programs: string): string =>
  programs
    .split(/(?=^! 0 |^CODEPAGE )/m)
    .filter(Boolean)
    .map((program) => (program.startsWith('!') ? readCPCL(program) : readTSC(program)))
    .map(({ width, height, copies, shapes }) =>
      `<svg class="label" width="${width}" height="${height}" shape-rendering="crispEdges">${shapes.map(draw).join('')}</svg>`.repeat(
        copies,
      ),
    )
    .join('');
