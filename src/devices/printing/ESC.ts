import { gbk } from '#/devices/printing/gbk';

const [ESCAPE, GS, LF, HT, BLANK] = [27, 29, 10, 9, 32];

/** Collects the bytes of a receipt for thermal printers with ESC/POS. */
export class ESC {
  private data: number[] = [];

  private add(bytes: number[]): this {
    for (const byte of bytes) this.data.push(byte);
    return this;
  }

  init = (): this => this.add([ESCAPE, 64]);
  /** Replaces control characters with blanks, as they could reset the printer or open the till's drawer. */
  text = (text: string | number): this => this.add(gbk(String(text).replace(/\p{Cc}/gu, ' ')));
  feed = (): this => this.add([LF]);
  /** Ends the line, then prints the given number of lines with a single blank. */
  feedEmptyLines = (count: number): this => this.add([LF, ...Array(count).fill([BLANK, LF]).flat()]);
  /** Prints the thin gap between two goods: a line of 15 dots, then the usual spacing again. */
  feedHalfEmptyLine = (): this => this.add([ESCAPE, 51, 15, BLANK, LF]).defaultLineSpace();
  alignLeft = (): this => this.add([ESCAPE, 97, 0]);
  alignCenter = (): this => this.add([ESCAPE, 97, 1]);
  alignRight = (): this => this.add([ESCAPE, 97, 2]);
  /** In steps of 8 dots: 48 on paper of 58 mm, 78 on 80 mm. */
  printAreaWidth = (width = 48): this => this.add([GS, 87, (width * 8) % 256, Math.floor((width * 8) / 256)]);
  horizontalTab = (): this => this.add([HT]);
  bold = (on: 0 | 1): this => this.add([ESCAPE, 69, on]);
  /** 0 is normal, 1 double height, 17 double and 34 triple in both directions. */
  characterSize = (size: 0 | 1 | 17 | 34): this => this.add([GS, 33, size]);
  defaultLineSpace = (): this => this.add([ESCAPE, 50]);

  clear(): this {
    this.data = [];
    return this;
  }

  /** Returns the bytes and removes them from the collection. */
  flush(): number[] {
    const { data } = this;
    this.data = [];
    return data;
  }
}
