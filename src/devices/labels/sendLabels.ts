import { bluetoothSerialPort } from '#/devices/bluetooth/bluetoothSerialPort';
import { BrokenOff } from '#/devices/bluetooth/platform';
import { gbk } from '#/devices/printing/gbk';
import { $t } from '#/services/text/intl';

/** Sends the labels of several goods in one job. If the printer fails, the message says how many were printed. */
export async function sendLabels(printerId: string, programs: readonly string[]): Promise<void> {
  const write = await bluetoothSerialPort.getWriter(printerId);
  try {
    await write(programs.join(''));
  } catch (error) {
    if (!(error instanceof BrokenOff) || programs.length < 2) throw error;
    let done = 0;
    for (let end = 0; done < programs.length; done += 1) {
      end += gbk(programs[done]!).length;
      if (end > error.sent) break;
    }
    throw new Error(
      $t(
        { defaultMessage: '打印中断：共{total}种商品，已打印前{done}种，请核对最后几张后打印其余商品' },
        { total: programs.length, done },
      ),
    );
  }
}
