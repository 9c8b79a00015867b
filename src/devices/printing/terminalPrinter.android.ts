import { prepare, sendRAWData } from '@mitsuharu/react-native-sunmi-printer-library';
import { toBase64 } from '#/devices/bluetooth/base64';
import { $t } from '#/services/text/intl';

async function orSay(job: Promise<unknown>, message: string): Promise<void> {
  try {
    await job;
  } catch (error) {
    console.warn(error);
    throw new Error(message);
  }
}

/** The printer inside some handheld terminals. Other devices find out when they print. */
export const terminalPrinter = {
  async write(bytes: number[]): Promise<void> {
    await orSay(prepare(), $t({ defaultMessage: '本机没有内置打印机，请前往设置启用单据打印机' }));
    await orSay(sendRAWData(toBase64(bytes)), $t({ defaultMessage: '打印中断，请检查打印纸，并核对已打印的内容' }));
  },
};
