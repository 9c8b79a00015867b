import { prepareZXingModule, type ReadInputBarcodeFormat, readBarcodes } from 'zxing-wasm/reader';
import decoder from 'zxing-wasm/reader/zxing_reader.wasm';
import type { DetectedCode, Symbology } from '#/devices/camera/symbologies';

const formats: Record<Symbology, ReadInputBarcodeFormat> = {
  code128: 'Code128',
  // Without its extension, which few labels use: it reads the "/A" of a shelf as "!".
  code39: 'Code39Std',
  code93: 'Code93',
  ean13: 'EAN13',
  ean8: 'EAN8',
  itf14: 'ITF',
  upc_a: 'UPCA',
  aztec: 'Aztec',
  qr: 'QRCode',
  datamatrix: 'DataMatrix',
  pdf417: 'PDF417',
};
const names = Object.fromEntries(Object.entries(formats).map(([symbology, format]) => [format, symbology]));

let loading: Promise<unknown> | undefined;

/** Loads the decoder from the app's own site. After a failure the next call tries again. */
export function loadDecoder(): Promise<unknown> {
  loading ??= prepareZXingModule({ overrides: { locateFile: () => decoder }, fireImmediately: true }).catch((error) => {
    loading = undefined;
    throw error;
  });
  return loading;
}

/** Returns the first code in a picture, or undefined. */
export async function readCode(picture: ImageData, symbologies: Symbology[]): Promise<DetectedCode | undefined> {
  await loadDecoder();
  const [code] = await readBarcodes(picture, {
    formats: symbologies.map((symbology) => formats[symbology]),
    maxNumberOfSymbols: 1,
    // The encoded text, without the brackets that make it easier to read.
    textMode: 'Plain',
  });
  return code && { symbology: names[code.format] ?? code.format, text: code.text };
}
