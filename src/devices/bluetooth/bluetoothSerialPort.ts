import { classicTransport } from '#/devices/bluetooth/classicTransport';
import { gbk } from '#/devices/printing/gbk';
import { jobQueue } from '#/services/platform/inTurn';

/** Jobs wait for each other: the line leads to one device at a time. */
const enqueue = jobQueue();
/** The address of the scale, which is connected again after print jobs. */
let resident = '';
/** Print jobs that have not ended. */
let jobs = 0;

async function giveBack(): Promise<void> {
  if (!resident || jobs > 0) return;
  // A scale that is out of reach is looked for by the screen that weighs.
  await classicTransport.connect(resident).catch(console.warn);
}

export const bluetoothSerialPort = {
  scan: classicTransport.scan,
  addListener: classicTransport.addListener,
  setDelimiter: classicTransport.setDelimiter,
  connect: (id: string) => enqueue(() => classicTransport.connect(id)),
  disconnect: () => enqueue(() => classicTransport.disconnect()),

  /** Keeps the line for a device; print jobs borrow it and give it back. Ends with `leave`. */
  async stay(id: string): Promise<void> {
    resident = id;
    await enqueue(() => classicTransport.connect(id));
  },
  /** Whether the device that stays is still connected. Waits for the jobs before it. */
  holds: (id: string): Promise<boolean> => enqueue(() => classicTransport.isConnectedTo(id)),
  leave(id: string): void {
    if (resident === id) resident = '';
  },
  /** Whether the line leads to this device now; a scale isn't asked for its weight while a printer has the line. */
  leadsTo: classicTransport.leadsTo,

  /** Writes to whatever the line leads to, and reads what has come in since the last time. */
  ask: (question: number[]): Promise<string> =>
    enqueue(async () => {
      await classicTransport.write(question);
      return classicTransport.readBuffered();
    }),

  /** Connects a device and sends it bytes. The line goes back to the scale after that; nobody waits for it. */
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

  /** A writer of text to a label printer; connects at once, so that a printer out of reach is known before printing. */
  async getWriter(id: string): Promise<(text: string) => Promise<void>> {
    await enqueue(() => classicTransport.connect(id));
    return (text) => bluetoothSerialPort.send(id, gbk(text));
  },
};
