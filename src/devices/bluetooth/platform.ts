import { $t } from '#/services/text/intl';

/** What the layers above need of the platform's Bluetooth. Phones and browsers each have their own. */
export interface Subscription {
  remove: () => void;
}

export interface FoundDevice {
  /** The address that connects to it. */
  id: string;
  name: string;
}

export interface Characteristic {
  service: string;
  characteristic: string;
  /** Names such as "Write"; on Android a map from name to name. */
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
  /** No failure where there is no connection: printers are switched off without asking. */
  disconnect: (id: string) => Promise<void>;
  retrieveServices: (id: string) => Promise<ServiceDescription>;
  /** Waits for the device's answer to each packet where it gives one. */
  write: (id: string, service: string, characteristic: string, bytes: number[]) => Promise<void>;
  notify: (
    id: string,
    service: string,
    characteristic: string,
    handler: (bytes: number[]) => void,
  ) => Promise<Subscription>;
}

/** A serial line to one device at a time. */
export interface SerialService {
  isEnabled: () => Promise<boolean>;
  enable: () => Promise<void>;
  pairedDevices: () => Promise<FoundDevice[]>;
  isConnected: () => Promise<boolean>;
  connect: (id: string) => Promise<void>;
  disconnect: () => Promise<void>;
  write: (bytes: number[]) => Promise<void>;
  /** Bytes are reported each time this text has arrived. */
  setDelimiter: (delimiter: string) => Promise<void>;
  onConnect: (handler: () => void) => Subscription;
  onData: (handler: (data: string) => void) => Subscription;
  /** Everything that has arrived and was not reported yet. */
  readBuffered: () => Promise<string>;
}

export interface BluetoothPlatform {
  ble: BleService;
  serial: SerialService;
}

/** Handlers that come and go. */
export class Listeners<Payload> {
  private readonly handlers = new Set<(payload: Payload) => void>();

  add(handler: (payload: Payload) => void): Subscription {
    // The same function may listen twice; each subscription ends only itself.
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
/** Services and their characteristics by names of 16 bits, such as "FFF0", where they have one; and written out. */
export const short = (uuid: string): string => (uuid.endsWith(BASE) ? uuid.slice(4, 8) : uuid).toUpperCase();
export const long = (uuid: string): string => (uuid.length === 4 ? `0000${uuid}${BASE}` : uuid).toLowerCase();

/** What one radio write may carry. */
export const PACKET = 180;

/** A device that confirms nothing loses without a word what is longer than it takes, and the oldest take this. */
export const UNCONFIRMED_PACKET = 20;

/** A job that ended on its way. What was sent before is on paper. */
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

/** The first place of a device that can be written to. */
export function writeTarget({ characteristics = [] }: ServiceDescription): Characteristic {
  return characteristics.find(({ properties }) => Object.values(properties).includes('Write')) ?? isUnusable();
}

/** What the transports report. */
export interface TransportEvents {
  discover: FoundDevice | FoundDevice[];
  stopScan: void;
  connect: void;
  data: string;
}

type Sources = {
  [Kind in keyof TransportEvents]?: (handler: (payload: TransportEvents[Kind]) => void) => Subscription;
};

/** Subscribes by the name of what is reported; a kind that a transport doesn't know is never reported. */
export const listenTo =
  (sources: Sources) =>
  <Kind extends keyof TransportEvents>(kind: Kind, handler: (payload: TransportEvents[Kind]) => void): Subscription =>
    sources[kind]?.(handler) ?? NOTHING;

/** What the device picker asks of either kind of Bluetooth. */
export interface PickerTransport {
  scan: (seconds: number) => Promise<void>;
  stopScan: () => Promise<void>;
  addListener: ReturnType<typeof listenTo>;
  connect: (id: string) => Promise<true>;
  disconnect: (id: string) => Promise<void>;
}
