import { columns } from '#/devices/printing/gbk';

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

/** One label, independent of the printer's language. */
export interface PrintedLabel {
  width: number;
  height: number;
  left: number;
  top: number;
  texts: LabelText[];
  barcodes: LabelBarcode[];
}

export interface LabelOptions {
  /** Rotates the label by 180 degrees. */
  flip?: boolean;
}

const DOTS_PER_INCH = 203;

/** Converts the lengths of a layout to printer dots. Layouts count an inch in different units. */
export const toDots =
  (unitsPerInch: number) =>
  (length: number | undefined): number =>
    Math.round(((length ?? 0) * DOTS_PER_INCH) / unitsPerInch);

/** Returns the width of a text, by the height of its font. Chinese characters are as wide as high, others half. */
export const textWidth = (text: string, height: number): number => (columns(text) * height) / 2;

/** Removes control characters from goods data, as a line break would end the command that prints it. */
export const plainText = (text: string): string => text.replace(/\p{Cc}+/gu, ' ');

const TSC_PRINTERS = { exact: 'RF-BHS', wide: 'Printer_D379' };

/** Whether the printer uses TSC, according to its name. */
export const speaksTSC = (printerName: string): boolean =>
  printerName === TSC_PRINTERS.exact || printerName.includes(TSC_PRINTERS.wide);
export const isGpPrint1524 = (printerName: string): boolean => printerName.includes(TSC_PRINTERS.wide);
