import { gbk } from '#/devices/printing/gbk';
import { terminalPrinter } from '#/devices/printing/terminalPrinter';

/** For slips that are printed automatically: a device without a printer shows no message. */
export async function sunmiPrint(text: string): Promise<void> {
  await terminalPrinter?.write(gbk(text));
}
