import { Platform } from 'react-native';
import { getEnv } from '#/services/platform/appEnvironment';
import { type AvailableUpdate, hotUpdate } from '#/services/platform/hotUpdate';

/** Milliseconds until a silent update service counts as one that has failed. */
const PATIENCE = 30_000;

/** Undefined where the app is up to date, false where the check has failed. */
export type UpdateInfo = AvailableUpdate | undefined | false;

/** Whether there is a newer app. One that needs a new package goes before anything else that was found. */
export async function findUpdate(): Promise<UpdateInfo> {
  const { android, ios } = getEnv();
  const deploymentKey = { android, ios }[Platform.OS as string];
  if (!deploymentKey) return undefined;

  let newPackage: AvailableUpdate | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const silence = new Promise<false>((resolve) => {
    timer = setTimeout(resolve, PATIENCE, false);
  });
  const answer = hotUpdate
    .check(deploymentKey, (update) => {
      newPackage = { ...update, download: undefined };
    })
    .catch((error): false => {
      console.warn(error);
      return false;
    });
  const found = await Promise.race([answer, silence]);
  clearTimeout(timer);
  return newPackage ?? found;
}
