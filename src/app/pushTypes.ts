/** A notice of the push service. */
export interface PushMessage {
  title?: string;
  /** Its text. */
  summary?: string;
  extras: Record<string, string | undefined>;
}

/** The functions of a phone's push service that the app uses. */
export interface PushClient {
  start: () => Promise<void>;
  deviceId: () => Promise<string>;
  /** Starts the notices for the account on this device. */
  bind: (alias: string) => Promise<void>;
  unbind: (alias: string) => Promise<void>;
  listen: (onArrival: (message: PushMessage) => void, onTap: (message: PushMessage) => void) => void;
  stopListening: () => void;
}
