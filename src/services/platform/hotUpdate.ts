/** How an attempt to fetch newer scripts ended. */
export type SyncOutcome = 'upToDate' | 'ignored' | 'inProgress' | 'failed' | 'installed' | 'unavailable';

export interface SyncOptions {
  deploymentKey: string;
  /** "immediate" restarts the app as soon as an update is installed. */
  installMode: 'immediate';
  /** How often, and after how many hours, an update that was rolled back is offered again. */
  rollbackRetry: { maxRetryAttempts: number; delayInHours: number };
  onProgress: (receivedBytes: number, totalBytes: number) => void;
  /** The newest update needs a newer installed package than this one. */
  onMismatch: () => void;
}

/** Newer scripts, or a release that only a newer installed package brings: that one can't be downloaded here. */
export interface AvailableUpdate {
  download?: () => Promise<DownloadedUpdate>;
}

interface DownloadedUpdate {
  install: (mode: SyncOptions['installMode']) => Promise<void>;
}

/** Replaces the app's scripts without a new package from the store. */
interface HotUpdate {
  sync: (options: SyncOptions) => Promise<SyncOutcome>;
  /** Asks for newer scripts. A release for another package version is told to `onMismatch`. */
  check: (deploymentKey: string, onMismatch: (update: AvailableUpdate) => void) => Promise<AvailableUpdate | undefined>;
  /** The update that is running now; none when the scripts are the package's own. */
  getRunningUpdate: () => Promise<{ mandatory: boolean } | undefined>;
  /** The app has started well, so the running update needs no rollback. */
  notifyReady: () => void;
}

/** Not available on this device: the browser always loads the newest scripts, and no phone has an updater yet. */
export const hotUpdate: HotUpdate = {
  sync: async () => 'unavailable',
  check: async () => {
    throw new Error('This device has no updater.');
  },
  getRunningUpdate: async () => undefined,
  notifyReady: () => {},
};
