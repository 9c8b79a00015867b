import { requestForegroundPermissionsAsync } from 'expo-location';

/** Whether the user lets the app know where the device is. */
export const allowPlace = async (): Promise<boolean> => (await requestForegroundPermissionsAsync()).granted;
