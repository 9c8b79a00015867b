/** Milliseconds per key over a whole code. Barcode readers are faster, hands are slower. */
const FASTEST_HAND = 50;
/** Milliseconds between two keys of a reader, which may be late on a busy device. */
const LONGEST_GAP = 100;
/** Shorter bursts may be two keys hit together. */
const SHORTEST_CODE = 4;
/**
 * In fields for numbers short bursts are typed numbers: fast fingers, or a busy device that reports several keys at
 * once.
 */
const SHORTEST_IN_NUMBER = 6;

/** Whether a burst in a field for numbers was a code. A text with a decimal point was always typed by hand. */
export const isCodeInNumber = (burst: string): boolean =>
  burst.length >= SHORTEST_IN_NUMBER && !/^-?\d*\.\d*$/.test(burst);

/** Distinguishes a barcode reader that types like a keyboard from a hand. All times are in milliseconds. */
export function keyBurst() {
  let code = '';
  let begun = 0;
  let last = Number.NEGATIVE_INFINITY;
  let isRead = false;
  /** A busy phone reports several keys at once, with the time of the last one. */
  const follows = (at: number, keys = 1): boolean => {
    const isNext = at - last <= LONGEST_GAP * keys;
    last = at;
    return isNext;
  };

  return {
    /** Adds typed text. Returns whether it follows another key faster than a hand would press a button. */
    type(text: string, at: number): boolean {
      const isNext = follows(at, text.length || 1) && code !== '';
      isRead = false;
      if (!isNext) {
        code = '';
        begun = at;
      }
      code += text;
      return isNext;
    },
    /** Whether a key typed now would follow the last one. */
    isOpen: (at: number): boolean => code !== '' && at - last <= LONGEST_GAP,
    /** Whether a key pressed now belongs to the end of the last code, as some readers add a line feed to Enter. */
    isEnding: (at: number): boolean => isRead && at - last <= LONGEST_GAP,
    /** Adds a key without a text, such as Shift, to the burst. */
    touch: (at: number): void => void follows(at),
    /** Ends the burst. The code is empty if the text was typed by hand. */
    end(at: number): { isNext: boolean; code: string } {
      const isNext = follows(at) && code !== '';
      isRead = isNext && code.length >= SHORTEST_CODE && at - begun <= FASTEST_HAND * code.length;
      const read = isRead ? code : '';
      code = '';
      return { isNext, code: read };
    },
  };
}
