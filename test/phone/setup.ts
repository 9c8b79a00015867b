import 'react-native-gesture-handler/jestSetup';
import { moveDates } from '#backoffice/clock';
import { ahead } from '#test/day';

moveDates(ahead);

// Mocks of native modules.
jest.mock('@react-native-async-storage/async-storage', () =>
  jest.requireActual('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
jest.mock('#/trade/stock/count/openDatabase', () => jest.requireActual('#test/sqlite'));
jest.mock('react-native-webview', () => ({
  WebView: ({ onLoadEnd }: { onLoadEnd?: () => void }) => {
    jest.requireActual<typeof import('react')>('react').useEffect(() => onLoadEnd?.(), [onLoadEnd]);
    return null;
  },
}));
jest.mock('expo-network', () => ({
  getNetworkStateAsync: async () => ({ isConnected: true }),
  addNetworkStateListener: () => ({ remove() {} }),
}));
jest.mock('expo-brightness', () => ({
  getBrightnessAsync: async () => 0.5,
  setBrightnessAsync: async () => {},
  restoreSystemBrightnessAsync: async () => {},
}));
jest.mock('expo-audio', () => ({
  createAudioPlayer: () => ({ addListener() {}, play() {}, seekTo() {}, remove() {} }),
  setAudioModeAsync: async () => {},
}));
