import { addNetworkStateListener, getNetworkStateAsync, type NetworkState } from 'expo-network';

/** Whether the device has a connection at all; a server may still be out of reach. */
export const hasNetwork = async (): Promise<boolean> =>
  (await getNetworkStateAsync().catch(() => undefined))?.isConnected !== false;

/** Calls the function whenever the connection comes back. Answers how to end that. */
export function followNetwork(isBack: () => void): () => void {
  let isOff = false;
  // Phones also tell of a stronger or weaker signal.
  const note = ({ isConnected }: NetworkState) => {
    if (isConnected && isOff) isBack();
    isOff = isConnected === false;
  };
  void getNetworkStateAsync().then(note, () => {});
  const subscription = addNetworkStateListener(note);
  return () => subscription.remove();
}
