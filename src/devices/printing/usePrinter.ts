import { useRequest } from '#/components/hooks/useRequest';
import { bleTransport } from '#/devices/bluetooth/bleTransport';
import { bluetoothSerialPort } from '#/devices/bluetooth/bluetoothSerialPort';
import { gbk } from '#/devices/printing/gbk';
import { leadToSetting } from '#/devices/printing/leadToSetting';
import { terminalPrinter } from '#/devices/printing/terminalPrinter';
import { trackEvent } from '#/services/diagnostics/usageTracking';
import type { BluetoothDevice } from '#/services/session/preferences';
import { $t } from '#/services/text/intl';

interface Options {
  /** Uses the handheld's built-in printer, if it has one. */
  useSUNMI?: boolean;
}

/** A text, bytes, or a function that returns the bytes of a document. */
type Job = string | number[] | (() => number[]);

function bytesOf(job: Job): number[] {
  if (typeof job === 'string') return gbk(job);
  if (typeof job !== 'function') return job;
  try {
    return job();
  } catch (error) {
    console.warn(error);
    throw new Error($t({ defaultMessage: '单据内容异常，无法打印' }));
  }
}

async function sendTo({ id, name, ble }: BluetoothDevice, bytes: number[]): Promise<void> {
  void trackEvent({ category: '访问硬件', action: '蓝牙', name });
  await (ble ? bleTransport : bluetoothSerialPort).send(id, bytes);
}

/** Returns the function that prints a job on the receipt printer, and shows the result itself. */
export function usePrinter(printer: BluetoothDevice, { useSUNMI = false }: Options = {}) {
  const builtIn = useSUNMI ? terminalPrinter : undefined;
  const { run } = useRequest(async (job: Job) => {
    const bytes = bytesOf(job);
    await (builtIn ? builtIn.write(bytes) : sendTo(printer, bytes));
  });

  return (job: Job): void => {
    if (builtIn || printer.id) return void run(job);
    void leadToSetting($t({ defaultMessage: '请前往设置选择打印机' }), 'user/order-printer-setting');
  };
}
