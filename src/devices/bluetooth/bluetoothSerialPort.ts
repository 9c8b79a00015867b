import { classicTransport } from '#/devices/bluetooth/classicTransport';
import { gbk } from '#/devices/printing/gbk';
import { jobQueue } from '#/services/platform/inTurn';

/** Jobs wait for each other, as only one device can be connected at a time. */
const enqueue = jobQueue();
/** The address of the scale, which is connected again after print jobs. */
let resident = '';
/** The number of unfinished print jobs. */
let jobs = 0;

async function giveBack(): Promise<void> {
  if (!resident || jobs > 0) return;
  // The screen that weighs searches for a scale that is out of reach.
  await classicTransport.connect(resident).catch(console.warn);
}

export const bluetoothSerialPort = {
  /** Asks for what Bluetooth needs, and throws if the user refuses. */
  switchOn: classicTransport.switchOn,
  scan: classicTransport.scan,
  addListener: classicTransport.addListener,
  setDelimiter: classicTransport.setDelimiter,
  connect: (id: string) => enqueue(() => classicTransport.connect(id)),
  disconnect: () => enqueue(() => classicTransport.disconnect()),

  /** Connects a device until `leave` is called. Print jobs may interrupt the connection. */
  async stay(id: string): Promise<void> {
    resident = id;
    await enqueue(() => classicTransport.connect(id));
  },
  /** Whether the device of `stay` is still connected. Waits for earlier jobs. */
  holds: (id: string): Promise<boolean> => enqueue(() => classicTransport.isConnectedTo(id)),
  leave(id: string): void {
    if (resident === id) resident = '';
  },
  /** Whether this device is connected now. A scale isn't read while a printer is connected. */
  leadsTo: classicTransport.leadsTo,

  /** Writes to the connected device, and returns the data received since the last read. */
  ask: (question: number[]): Promise<string> =>
    enqueue(async () => {
      await classicTransport.write(question);
      return classicTransport.readBuffered();
    }),

  /** Connects a device and sends it bytes. The scale is connected again afterwards, without a wait. */
  send(id: string, bytes: number[]): Promise<void> {
    jobs++;
    const sent = enqueue(async () => {
      try {
        await classicTransport.connect(id);
        await classicTransport.write(bytes);
      } finally {
        jobs--;
      }
    });
    void enqueue(giveBack);
    return sent;
  },

  /**
   * Returns a function that sends text to a label printer. Connects at once, so that an unreachable printer fails
   * before the printing.
   */
  async getWriter(id: string): Promise<(text: string) => Promise<void>> {
    await enqueue(() => classicTransport.connect(id));
    return (text) => bluetoothSerialPort.send(id, gbk(text));
  },
};
