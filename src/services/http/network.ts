/** Whether the device has a connection at all; a server may still be out of reach. */
export const hasNetwork = async (): Promise<boolean> => navigator.onLine;

/** Calls the function whenever the connection comes back. Answers how to end that. */
export function followNetwork(isBack: () => void): () => void {
  window.addEventListener('online', isBack);
  return () => window.removeEventListener('online', isBack);
}
