import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

/** Whether the device is connected to a network. A server may still be out of reach. */
export const hasNetwork = async (): Promise<boolean> =>
  (await getNetworkStateAsync().catch(() => undefined))?.isConnected !== false;

/** Calls the function whenever the connection returns. Returns the function that ends this. */
export function followNetwork(isBack: () => void): () => void {
  let isGone = false;
  void hasNetwork().then((isThere) => {
    isGone ||= !isThere;
  });
  // Phones also report changes of the signal strength.
  const subscription = addNetworkStateListener(({ isConnected }) => {
    const wasGone = isGone;
    isGone = !isConnected;
    if (wasGone && isConnected) isBack();
  });
  return () => subscription.remove();
}
