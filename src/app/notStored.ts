import { Modal } from '#/components/overlay/Modal';
import { createFollowers } from '#/services/platform/followers';
import { $t } from '#/services/text/intl';

/** Unfinished documents that the device can't store. They are lost when the app ends. */
const refused = new Set<string>();
const { follow, tell } = createFollowers();

export const isAnythingRefused = (): boolean => refused.size > 0;
export const followRefused = follow;

export const sayNotStored = (): void =>
  Modal.error($t({ defaultMessage: '本机存储已满或不可用，未完成的单据没有存下，请先提交单据或清理空间' }));

/**
 * Notes whether the device has stored a document. The first failure shows a message; a mark stays until all are stored.
 */
export function noteStored(document: string, isStored: boolean): void {
  const before = refused.size;
  if (isStored) refused.delete(document);
  else refused.add(document);
  if (refused.size === before) return;
  tell();
  if (!before) sayNotStored();
}
