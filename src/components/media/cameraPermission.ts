/** Everywhere but on Android the system asks by itself when the camera opens. */
export const cameraPermission = {
  isGranted: async (): Promise<boolean> => true,
  request: async (): Promise<boolean> => true,
};
