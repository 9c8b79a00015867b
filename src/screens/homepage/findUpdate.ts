import { Platform } from 'react-native';
import { getEnv } from '#/services/platform/appEnvironment';
import { type AvailableUpdate, hotUpdate } from '#/services/platform/hotUpdate';

/** After these milliseconds without an answer the check has failed. */
const PATIENCE = 30_000;

/** Undefined if the app is up to date, false if the check has failed. */
export type UpdateInfo = AvailableUpdate | undefined | false;

/** Returns a newer version of the app, if there is one. A version that needs a new package comes first. */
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
