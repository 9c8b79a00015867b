import { Platform } from 'react-native';
import { Modal } from '#/components/overlay/Modal';
import { processError } from '#/services/diagnostics/crashReport';
import { round } from '#/services/numbers/round';
import { hotUpdate, type SyncOutcome } from '#/services/platform/hotUpdate';
import { $t } from '#/services/text/intl';

const GOES_ON: SyncOutcome[] = ['upToDate', 'ignored', 'inProgress', 'failed', 'unavailable'];

/** The oldest systems that newer packages support. */
const OLDEST_SYSTEM = { android: 25, other: 13.5 };

function systemIsRecent(): boolean {
  const [major, minor = 0] = String(Platform.Version).split('.');
  const oldest = Platform.OS === 'android' ? OLDEST_SYSTEM.android : OLDEST_SYSTEM.other;
  return Number(`${major}.${minor}`) >= oldest;
}

const percentage = (received: number, total: number): string =>
  received < total ? `${round((received / total) * 100, 0)}%` : '';

/**
 * Loads newer scripts for the account set. Returns true if the launch must stop here: the app restarts with the
 * scripts, or the user gets a newer package.
 */
export async function checkUpdate(deploymentKey: string, onProgress: (progress: string) => void): Promise<boolean> {
  if (__DEV__) return false;

  let mismatch = false;
  const outcome = await hotUpdate
    .sync({
      deploymentKey,
      installMode: 'immediate',
      rollbackRetry: { maxRetryAttempts: 1, delayInHours: 8 },
      onProgress: (received, total) => onProgress(percentage(received, total)),
      onMismatch: () => {
        mismatch = true;
      },
    })
    .catch((error): SyncOutcome => {
      processError(error, '热更新异常');
      return 'failed';
    });

  if (!mismatch) return !GOES_ON.includes(outcome);
  if (systemIsRecent()) return preCheck();
  Modal.alert(
    $t({ defaultMessage: '提示' }),
    $t({
      defaultMessage: '您的手机系统版本较低，可能影响部分功能使用，请升级到最新版本以获得更好的体验。',
    }),
  );
  return false;
}

/** Only phones have packages, so browsers don't load this module at the start. */
const download = async (): Promise<void> => {
  const { handleDownload } = await import('#/components/web/downloadPackage');
  await handleDownload();
};

/** Opens the download of the newer package, or offers it if the running scripts still work. */
async function preCheck(): Promise<boolean> {
  const running = await hotUpdate.getRunningUpdate();
  if (!running) return false;
  if (running.mandatory) {
    void download();
    return true;
  }
  Modal.alert($t({ defaultMessage: '提示' }), $t({ defaultMessage: '有新版本更新，是否立即更新？' }), [
    { text: $t({ defaultMessage: '取消' }) },
    { text: $t({ defaultMessage: '确定' }), onPress: () => void download() },
  ]);
  return false;
}
