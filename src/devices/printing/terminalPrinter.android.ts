import {
  enterPrinterBuffer,
  exitPrinterBuffer,
  getPrinterState,
  prepare,
  sendRAWData,
} from '@mitsuharu/react-native-sunmi-printer-library';
import { toBase64 } from '#/devices/bluetooth/base64';
import { within } from '#/services/platform/within';
import { $t } from '#/services/text/intl';

/** Normal, warming up, and with the paper cutter free again. */
const READY = [1, 2, 8];

/** Milliseconds that the longest document takes. */
const PATIENCE = 120_000;

async function orSay(job: Promise<unknown>, message: string): Promise<void> {
  try {
    await job;
  } catch (error) {
    console.warn(error);
    throw new Error(message);
  }
}

/**
 * Resolves when all of it is on paper. Bytes by themselves are only taken, whatever becomes of them: the end of a
 * transaction tells how it went.
 */
async function print(bytes: number[]): Promise<void> {
  const { value, description } = await getPrinterState();
  if (!READY.includes(value)) throw new Error(description);
  const answer = await new Promise<unknown>((resolve, reject) => {
    enterPrinterBuffer(true).catch(reject);
    sendRAWData(toBase64(bytes)).catch(reject);
    exitPrinterBuffer(true).then(resolve, reject);
  });
  // A number and a text. All numbers but 0 are failures.
  if (Number.parseInt(String(answer), 10)) throw new Error(String(answer));
}

/** The connection to the printer. Nothing ends one, and Android allows an app only so many: it serves until one fails. */
let connection: Promise<unknown> | undefined;

/** The printer inside some handheld terminals. Other devices find out when they print. */
export const terminalPrinter = {
  async write(bytes: number[]): Promise<void> {
    connection ??= prepare();
    try {
      await orSay(connection, $t({ defaultMessage: '本机没有内置打印机，请前往设置启用单据打印机' }));
      const failure = $t({ defaultMessage: '打印中断，请检查打印纸，并核对已打印的内容' });
      await orSay(within(PATIENCE, print(bytes), failure), failure);
    } catch (error) {
      connection = undefined;
      throw error;
    }
  },
};
