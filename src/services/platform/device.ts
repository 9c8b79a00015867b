import AsyncStorage from '@react-native-async-storage/async-storage';
import { getAndroidId, getIosIdForVendorAsync } from 'expo-application';
import { deviceName, modelName, osName, osVersion } from 'expo-device';
import { Dimensions, PixelRatio, Platform } from 'react-native';
import { STORE_UNIQUE_ID } from '#/services/platform/appConstants';
import { appManifest } from '#/services/platform/buildConfig';
import { uuid } from '#/services/platform/uuid';

const platformId: Partial<Record<typeof Platform.OS, () => string | null | Promise<string | null>>> = {
  android: getAndroidId,
  ios: getIosIdForVendorAsync,
};

let madeHere: string | undefined;
const idOfThisRun = () => {
  madeHere ??= uuid();
  return madeHere;
};

/** Returns the id of this device at the back office. If the device can't store one, it lasts until the app ends. */
export async function getUniqueId(): Promise<string> {
  try {
    const known = (await AsyncStorage.getItem(STORE_UNIQUE_ID)) || (await platformId[Platform.OS]?.());
    if (known) return known;
    await AsyncStorage.setItem(STORE_UNIQUE_ID, idOfThisRun());
  } catch (error) {
    console.warn(error);
  }
  return idOfThisRun();
}

/** Signs in the names of devices that the back office can't store. */
const UNSTORABLE = /[\u00A9\u00AE\u2000-\u3300\u{1F000}-\u{1FBFF}]/gu;

const inPixels = (length: number) => Math.round(length * PixelRatio.get());

/** Returns the data about this device that the back office stores at a sign-in. */
export function deviceRecord() {
  const { width, height } = Dimensions.get('screen');
  return {
    name: (deviceName ?? '').replace(UNSTORABLE, ''),
    model: modelName ?? '',
    system: `${osName ?? Platform.OS} ${osVersion ?? ''}`.trim(),
    screen: `${inPixels(width)}x${inPixels(height)}`,
  };
}

export const userAgent = (): string =>
  Platform.OS === 'web'
    ? navigator.userAgent
    : `${appManifest.name}/${appManifest.version} (${osName} ${osVersion}; ${modelName})`;
