import { gbk } from '#/devices/printing/gbk';
import { terminalPrinter } from '#/devices/printing/terminalPrinter';

/** For slips that nobody has asked for: a device without a printer keeps silent. */
export async function sunmiPrint(text: string): Promise<void> {
  await terminalPrinter?.write(gbk(text));
}
