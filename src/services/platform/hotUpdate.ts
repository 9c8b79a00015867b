/** The result of an update of the app's scripts. */
export type SyncOutcome = 'upToDate' | 'ignored' | 'inProgress' | 'failed' | 'installed' | 'unavailable';

export interface SyncOptions {
  deploymentKey: string;
  /** "immediate" restarts the app as soon as an update is installed. */
  installMode: 'immediate';
  /** How often an update that was rolled back is offered again, and after how many hours. */
  rollbackRetry: { maxRetryAttempts: number; delayInHours: number };
  onProgress: (receivedBytes: number, totalBytes: number) => void;
  /** Called if the newest update needs a newer installed package. */
  onMismatch: () => void;
}

/** An update of the scripts. One that needs a newer installed package has no `download`. */
export interface AvailableUpdate {
  download?: () => Promise<DownloadedUpdate>;
}

interface DownloadedUpdate {
  install: (mode: SyncOptions['installMode']) => Promise<void>;
}

/** Replaces the app's scripts without a new package from the store. */
interface HotUpdate {
  sync: (options: SyncOptions) => Promise<SyncOutcome>;
  /** Returns newer scripts, if there are any. Calls `onMismatch` for a release that needs another package version. */
  check: (deploymentKey: string, onMismatch: (update: AvailableUpdate) => void) => Promise<AvailableUpdate | undefined>;
  /** Returns the running update, or undefined for the scripts of the package. */
  getRunningUpdate: () => Promise<{ mandatory: boolean } | undefined>;
  /** Reports a successful start, after which the running update isn't rolled back. */
  notifyReady: () => void;
}

/** Not available on any device yet: browsers always load the newest scripts, and phones have no updater. */
export const hotUpdate: HotUpdate = {
  sync: async () => 'unavailable',
  check: async () => {
    throw new Error('This device has no updater.');
  },
  getRunningUpdate: async () => undefined,
  notifyReady: () => {},
};
