import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';
import { followNetwork } from '#/services/http/network.native';

jest.mock('expo-network', () => ({ addNetworkStateListener: jest.fn(), getNetworkStateAsync: jest.fn() }));

test.each([
  ['a start with a network', true, [true, true, false, false, true, true], 1],
  ['a start without one', false, [true, true], 1],
])('after %s a phone tells once that the network is back', async (_, isConnected, states, times) => {
  jest.mocked(getNetworkStateAsync).mockResolvedValue({ isConnected });
  const isBack = jest.fn();
  followNetwork(isBack);
  await new Promise(process.nextTick);
  const tell = jest.mocked(addNetworkStateListener).mock.lastCall![0];
  for (const state of states) tell({ isConnected: state });
  expect(isBack).toHaveBeenCalledTimes(times);
});
