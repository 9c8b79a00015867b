/** Outside Android the system asks for the permission when the camera opens. */
export const cameraPermission = {
  isGranted: async (): Promise<boolean> => true,
  request: async (): Promise<boolean> => true,
};
