import { removeOverlay } from '#/components/overlay/overlayHost';
import { Toast } from '#/components/overlay/Toast';

/** Covers the screen with a text until the work is done: `await during($t({ … '查询历史单据' }), findWaiting(id))`. */
export async function during<Result>(text: string, work: Promise<Result>): Promise<Result> {
  const toast = Toast.loading(text, 0, undefined, true);
  try {
    return await work;
  } finally {
    removeOverlay(toast);
  }
}
