/** A simulated Bluetooth device. */
interface PaperDevice {
  name: string;
  /** Text that the device sends repeatedly, as a scale does. */
  says?: string;
}

/** Called after each print job. */
type OnJob = (printer: string, bytes: number[]) => void;

/**
 * Simulates Bluetooth for browsers without it: printers that store their bytes, and a scale. Each search finds the next
 * device. The source of this function is also sent to the browser, so it can't use anything outside of it.
 */
export function paperBluetooth(devices: PaperDevice[], onJob: OnJob) {
  const PAUSE = 60;
  let searches = 0;

  const made = devices.map(({ name, says }, i) => {
    let job: number[] = [];
    let end: ReturnType<typeof setTimeout> | undefined;
    let talk: ReturnType<typeof setInterval> | undefined;

    const characteristic = Object.assign(new EventTarget(), {
      uuid: '0000fff2-0000-1000-8000-00805f9b34fb',
      properties: { write: true, writeWithoutResponse: false, notify: !!says },
      value: undefined as DataView | undefined,
      async writeValueWithResponse(bytes: Uint8Array) {
        job.push(...bytes);
        clearTimeout(end);
        end = setTimeout(() => {
          onJob(name, job);
          job = [];
        }, PAUSE);
      },
      async startNotifications() {
        talk = setInterval(() => {
          characteristic.value = new DataView(Uint8Array.from(says ?? '', (sign) => sign.charCodeAt(0)).buffer);
          characteristic.dispatchEvent(new Event('characteristicvaluechanged'));
        }, 200);
        return characteristic;
      },
      async stopNotifications() {
        clearInterval(talk);
        return characteristic;
      },
    });
    const gatt = {
      connected: false,
      async connect() {
        gatt.connected = true;
      },
      disconnect() {
        gatt.connected = false;
        clearInterval(talk);
      },
      getPrimaryServices: async () => [
        { uuid: '0000fff0-0000-1000-8000-00805f9b34fb', getCharacteristics: async () => [characteristic] },
      ],
    };
    return { id: `paper-${i}`, name, gatt };
  });

  return {
    requestDevice: async () => made[searches++ % made.length],
    getDevices: async () => made,
  };
}

export const demoDevices: PaperDevice[] = [
  { name: '小票打印机' },
  { name: '标签打印机' },
  { name: '电子秤', says: 'ST,GS,+  1.234kg\r\n' },
];
