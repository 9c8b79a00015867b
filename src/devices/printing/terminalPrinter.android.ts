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

/** The states in which the printer can print: normal, warming up, and with the paper cutter free again. */
const READY = [1, 2, 8];

/** The time limit for the longest document, in milliseconds. */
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
 * Resolves when everything is printed. The printer accepts bytes without reporting errors; only the end of a
 * transaction returns the result.
 */
async function print(bytes: number[]): Promise<void> {
  const { value, description } = await getPrinterState();
  if (!READY.includes(value)) throw new Error(description);
  const answer = await new Promise<unknown>((resolve, reject) => {
    enterPrinterBuffer(true).catch(reject);
    sendRAWData(toBase64(bytes)).catch(reject);
    exitPrinterBuffer(true).then(resolve, reject);
  });
  // The answer is a number and a text. All numbers but 0 are failures.
  if (Number.parseInt(String(answer), 10)) throw new Error(String(answer));
}

/**
 * The connection to the printer. It can't be closed, and Android limits their number, so one is used until it fails.
 */
let connection: Promise<unknown> | undefined;

/** The printer inside some handheld terminals. On other devices the first print fails. */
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
