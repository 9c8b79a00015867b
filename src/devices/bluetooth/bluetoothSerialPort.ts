import { classicTransport } from '#/devices/bluetooth/classicTransport';
import { gbk } from '#/devices/printing/gbk';

/** Jobs wait for each other: the line leads to one device at a time. */
let queue: Promise<unknown> = Promise.resolve();
/** The device that wants the line whenever nobody else needs it: the scale. */
let resident = '';

function enqueue<Result>(job: () => Promise<Result>): Promise<Result> {
  const result = queue.then(job, job);
  queue = result.catch(() => {});
  return result;
}

async function giveBack(): Promise<void> {
  if (!resident) return;
  // The job is done; a scale that has gone meanwhile is no failure of it.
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

  /** Sends bytes to a device, connecting it first, and gives the line back afterwards. */
  send: (id: string, bytes: number[]) =>
    enqueue(async () => {
      try {
        await classicTransport.connect(id);
        await classicTransport.write(bytes);
      } finally {
        await giveBack();
      }
    }),

  /** A writer of text to a label printer; connects at once, so that a printer out of reach is known before printing. */
  async getWriter(id: string): Promise<(text: string) => Promise<void>> {
    await enqueue(() => classicTransport.connect(id));
    return (text) => bluetoothSerialPort.send(id, gbk(text));
  },
};
