/** A browser has no album: it puts the picture among the downloads, for which it needs no leave. */
export const hasAlbum = (): boolean => true;
export const mayUseAlbum = async (): Promise<boolean> => true;

export async function addToAlbum(url: string): Promise<void> {
  const response = await fetch(url);
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  const address = URL.createObjectURL(await response.blob());
  const link = Object.assign(document.createElement('a'), { href: address, download: `${Date.now()}.png` });
  link.click();
  // The browser begins to read it only after this.
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}
