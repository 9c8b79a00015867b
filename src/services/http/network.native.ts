import { addNetworkStateListener, getNetworkStateAsync } from 'expo-network';

/** Whether the device has a connection at all; a server may still be out of reach. */
export const hasNetwork = async (): Promise<boolean> =>
  (await getNetworkStateAsync().catch(() => undefined))?.isConnected !== false;

/** Calls the function whenever the connection comes back. Answers how to end that. */
export function followNetwork(isBack: () => void): () => void {
  let isGone = false;
  void hasNetwork().then((isThere) => {
    isGone ||= !isThere;
  });
  // Phones also tell how strong the signal is.
  const subscription = addNetworkStateListener(({ isConnected }) => {
    const wasGone = isGone;
    isGone = !isConnected;
    if (wasGone && isConnected) isBack();
  });
  return () => subscription.remove();
}
