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

/** The name under which the back office knows this device. Where none can be kept, it holds until the app ends. */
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

/** The back office can't store every sign that people put into a device's name. */
const UNSTORABLE = /[\u00A9\u00AE\u2000-\u3300\u{1F000}-\u{1FBFF}]/gu;

const inPixels = (length: number) => Math.round(length * PixelRatio.get());

/** What the back office notes about the device somebody signs in on. */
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
