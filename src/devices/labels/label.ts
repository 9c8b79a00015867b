/** A text on a label, in printer dots. */
export interface LabelText {
  x: number;
  y: number;
  width: number;
  height: number;
  /** Font size. */
  size: number;
  text: string;
  textAlign: 'left' | 'center' | 'right';
  verticalAlign: 'top' | 'center' | 'bottom';
  bold: boolean;
}

interface LabelBarcode {
  /** Prints the digits below the bars. */
  drawText: boolean;
  x: number;
  y: number;
  width: number;
  height: number;
  barcode: string;
}

/** One label, ready to be written in the language of its printer. */
export interface PrintedLabel {
  width: number;
  height: number;
  left: number;
  top: number;
  texts: LabelText[];
  barcodes: LabelBarcode[];
}

export interface LabelOptions {
  /** Turned by half a turn. */
  flip?: boolean;
}

const DOTS_PER_INCH = 203;

/** Lengths of a layout in printer dots, by the units that the layout counts an inch in. */
export const toDots =
  (unitsPerInch: number) =>
  (length: number | undefined): number =>
    Math.round(((length ?? 0) * DOTS_PER_INCH) / unitsPerInch);

/** Goods data is text and stays text: a line break would end the command that prints it. */
export const plainText = (text: string): string => text.replace(/\p{Cc}+/gu, ' ');

const TSC_PRINTERS = { exact: 'RF-BHS', wide: 'Printer_D379' };

/** A label printer tells its language by the name it announces. */
export const speaksTSC = (printerName: string): boolean =>
  printerName === TSC_PRINTERS.exact || printerName.includes(TSC_PRINTERS.wide);
export const isGpPrint1524 = (printerName: string): boolean => printerName.includes(TSC_PRINTERS.wide);
