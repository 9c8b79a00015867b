import table from '#assets/gbk.json';

const TRAILS = 190;
const LACKING = 63; // "?"

let codes: Map<string, number> | undefined;

/**
 * Returns the code of a character. The table holds every two-byte character in the order of its code: 126 rows from
 * 0x81, 190 cells from 0x40 without 0x7f.
 */
function codeOf(character: string): number | undefined {
  codes ??= new Map(Array.from(table, (each, i) => [each, i] as const).filter(([each]) => each !== ' '));
  return codes.get(character);
}

const ALIKE: Record<string, string> = { '¥': '￥', '•': '·', '⁄': '/' };
/** Copied texts bring them along. */
const INVISIBLE = /\p{Cf}|\ufe0f/u;

/** Returns how to write a character that GBK lacks: "m2" for "m²", a plain blank for one that doesn't break. */
const alike = (character: string): string => ALIKE[character] ?? character.replace(INVISIBLE, '').normalize('NFKC');

/** Encodes text for printers. A character that GBK can't write becomes one "?", which takes one column. */
export function gbk(text: string): number[] {
  const bytes: number[] = [];
  for (const character of text) {
    const ascii = character.charCodeAt(0);
    if (ascii < 128) {
      bytes.push(ascii);
      continue;
    }
    const place = codeOf(character);
    if (place === undefined) {
      const written = alike(character);
      bytes.push(...(written === character ? [LACKING] : gbk(written)));
      continue;
    }
    const trail = place % TRAILS;
    bytes.push(0x81 + Math.floor(place / TRAILS), 0x40 + trail + (trail >= 0x3f ? 1 : 0));
  }
  return bytes;
}

/** Returns the columns of a text on paper, one for each byte. */
export const columns = (text: string): number => gbk(text).length;
