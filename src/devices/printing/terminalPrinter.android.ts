import { prepare, sendRAWData } from '@mitsuharu/react-native-sunmi-printer-library';
import { $t } from '#/services/text/intl';

/** The printer inside some handheld terminals. Other devices find out when they print. */
export const terminalPrinter = {
  async write(bytes: number[]): Promise<void> {
    try {
      await prepare();
    } catch (error) {
      console.warn(error);
      throw new Error($t({ defaultMessage: '本机没有内置打印机，请前往设置启用单据打印机' }));
    }
    await sendRAWData(btoa(String.fromCharCode(...bytes)));
  },
};
