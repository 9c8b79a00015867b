import { $t } from '#/services/text/intl';

/** The interface to the platform's Bluetooth. Phones and browsers have their own implementations. */
export interface Subscription {
  remove: () => void;
}

export interface FoundDevice {
  /** The address for the connection. */
  id: string;
  name: string;
}

export interface Characteristic {
  service: string;
  characteristic: string;
  /** Names such as "Write". On Android this is a map from name to name. */
  properties: string[] | Record<string, string>;
}

export interface ServiceDescription {
  id: string;
  /** In the short form of 16 bits, such as "FFF0". */
  services: string[];
  characteristics?: Characteristic[];
}

export interface BleService {
  start: () => Promise<void>;
  scan: (seconds: number) => Promise<void>;
  stopScan: () => Promise<void>;
  onDiscover: (handler: (device: FoundDevice) => void) => Subscription;
  onStopScan: (handler: () => void) => Subscription;
  isConnected: (id: string) => Promise<boolean>;
  connect: (id: string) => Promise<void>;
  /** Doesn't fail without a connection, as printers are often switched off first. */
  disconnect: (id: string) => Promise<void>;
  retrieveServices: (id: string) => Promise<ServiceDescription>;
  /** Waits for the device's confirmation of each packet, if it sends any. */
  write: (id: string, service: string, characteristic: string, bytes: number[]) => Promise<void>;
  notify: (
    id: string,
    service: string,
    characteristic: string,
    handler: (bytes: number[]) => void,
  ) => Promise<Subscription>;
}

/** A serial connection to one device at a time. */
export interface SerialService {
  isEnabled: () => Promise<boolean>;
  enable: () => Promise<void>;
  pairedDevices: () => Promise<FoundDevice[]>;
  isConnected: () => Promise<boolean>;
  connect: (id: string) => Promise<void>;
  disconnect: () => Promise<void>;
  write: (bytes: number[]) => Promise<void>;
  /** Data is reported each time this text has arrived. */
  setDelimiter: (delimiter: string) => Promise<void>;
  onConnect: (handler: () => void) => Subscription;
  onData: (handler: (data: string) => void) => Subscription;
  /** Returns the received data that wasn't reported yet. */
  readBuffered: () => Promise<string>;
}

export interface BluetoothPlatform {
  ble: BleService;
  serial: SerialService;
}

/** A list of handlers. */
export class Listeners<Payload> {
  private readonly handlers = new Set<(payload: Payload) => void>();

  add(handler: (payload: Payload) => void): Subscription {
    // The same function may be added twice; each subscription only removes itself.
    const own = (payload: Payload) => handler(payload);
    this.handlers.add(own);
    return { remove: () => this.handlers.delete(own) };
  }

  emit(payload: Payload): void {
    for (const handler of [...this.handlers]) handler(payload);
  }
}

const NOTHING: Subscription = { remove: () => {} };

export const isUnusable = (): never => {
  throw new Error($t({ defaultMessage: '设备不可用' }));
};

const BASE = '-0000-1000-8000-00805f9b34fb';
/** Bluetooth ids in their short form of 16 bits, such as "FFF0", if they have one, and in full. */
export const short = (uuid: string): string => (uuid.endsWith(BASE) ? uuid.slice(4, 8) : uuid).toUpperCase();
export const long = (uuid: string): string => (uuid.length === 4 ? `0000${uuid}${BASE}` : uuid).toLowerCase();

/** The bytes of one radio packet. */
export const PACKET = 180;

/**
 * The bytes of a packet that even the oldest devices accept. Without confirmations a longer one would be cut unnoticed.
 */
export const UNCONFIRMED_PACKET = 20;

/** A job that was interrupted. The part before it is printed. */
export class BrokenOff extends Error {
  constructor(
    override readonly cause: unknown,
    /** In bytes. */
    readonly sent: number,
  ) {
    super(String(cause));
  }
}

export async function inPackets(
  bytes: number[],
  send: (packet: number[]) => Promise<unknown>,
  size = PACKET,
): Promise<void> {
  for (let sent = 0; sent < bytes.length; sent += size)
    try {
      await send(bytes.slice(sent, sent + size));
    } catch (error) {
      throw sent ? new BrokenOff(error, sent) : error;
    }
}

/** Returns the first characteristic of a device that can be written. */
export function writeTarget({ characteristics = [] }: ServiceDescription): Characteristic {
  return characteristics.find(({ properties }) => Object.values(properties).includes('Write')) ?? isUnusable();
}

/** The events of the transports. */
export interface TransportEvents {
  discover: FoundDevice | FoundDevice[];
  stopScan: void;
  connect: void;
  data: string;
}

type Sources = {
  [Kind in keyof TransportEvents]?: (handler: (payload: TransportEvents[Kind]) => void) => Subscription;
};

/** Subscribes to an event by its name. An event that the transport lacks is never reported. */
export const listenTo =
  (sources: Sources) =>
  <Kind extends keyof TransportEvents>(kind: Kind, handler: (payload: TransportEvents[Kind]) => void): Subscription =>
    sources[kind]?.(handler) ?? NOTHING;

/** The functions of a transport that the device picker uses. */
export interface PickerTransport {
  scan: (seconds: number) => Promise<void>;
  stopScan: () => Promise<void>;
  addListener: ReturnType<typeof listenTo>;
  connect: (id: string) => Promise<true>;
  disconnect: (id: string) => Promise<void>;
}
