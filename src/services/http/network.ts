/** Whether the device is connected to a network. A server may still be out of reach. */
export const hasNetwork = async (): Promise<boolean> => navigator.onLine;

/** Calls the function whenever the connection returns. Returns the function that ends this. */
export function followNetwork(isBack: () => void): () => void {
  window.addEventListener('online', isBack);
  return () => window.removeEventListener('online', isBack);
}
