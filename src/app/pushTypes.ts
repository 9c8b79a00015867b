/** A notice from outside, as it reaches the app. */
export interface PushMessage {
  title?: string;
  /** Its text. */
  summary?: string;
  extras: Record<string, string | undefined>;
}

/** What the app needs of a phone's push service. */
export interface PushClient {
  start: () => Promise<void>;
  deviceId: () => Promise<string>;
  /** From here on the device hears what is meant for the account. */
  bind: (alias: string) => Promise<void>;
  unbind: (alias: string) => Promise<void>;
  listen: (onArrival: (message: PushMessage) => void, onTap: (message: PushMessage) => void) => void;
  stopListening: () => void;
}
