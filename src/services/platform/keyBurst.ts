/** No hand types this fast over a whole code; barcode readers do. */
const FASTEST_HAND = 50;
/** A single key of a reader may come late, when the device is busy. */
const LONGEST_GAP = 100;
/** Shorter bursts may be two keys hit together. */
const SHORTEST_CODE = 4;
/** Fingers that roll over the digits, or a busy device that hands them over at once, make a short number look like a code. */
const SHORTEST_IN_NUMBER = 6;

/** Whether a burst in a field for numbers was a code. What has a decimal point was typed by a hand, however fast. */
export const isCodeInNumber = (burst: string): boolean =>
  burst.length >= SHORTEST_IN_NUMBER && !/^-?\d*\.\d*$/.test(burst);

/** Tells a barcode reader that types like a keyboard from a hand. All times are in milliseconds. */
export function keyBurst() {
  let code = '';
  let begun = 0;
  let last = Number.NEGATIVE_INFINITY;
  const follows = (at: number): boolean => {
    const isNext = at - last <= LONGEST_GAP;
    last = at;
    return isNext;
  };

  return {
    /** Adds what was typed. Returns whether it follows another key faster than a hand would press a button. */
    type(text: string, at: number): boolean {
      const isNext = follows(at) && code !== '';
      if (!isNext) {
        code = '';
        begun = at;
      }
      code += text;
      return isNext;
    },
    /** Whether a key typed now would follow the last one. */
    isOpen: (at: number): boolean => code !== '' && at - last <= LONGEST_GAP,
    /** Keys without a text, such as Shift, belong to it as well. */
    touch: (at: number): void => void follows(at),
    /** The key that ends it. The code is empty where a hand has typed. */
    end(at: number): { isNext: boolean; code: string } {
      const isNext = follows(at) && code !== '';
      const isRead = isNext && code.length >= SHORTEST_CODE && at - begun <= FASTEST_HAND * code.length;
      const read = isRead ? code : '';
      code = '';
      return { isNext, code: read };
    },
  };
}
