import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { $t } from '#/services/text/intl';

interface Manner {
  question?: string;
  /** What the button says that agrees; "确定" unless given. */
  ok?: string;
  /** Shown while it is on its way; "请稍等" unless given. */
  toast?: string;
  /** How long the success is shown, in seconds. */
  seconds?: number;
}

/** What head office has saved last becomes everybody's, once the user has agreed to overwrite theirs. */
export function usePublish(send: () => Promise<unknown>, { question, ok, toast, seconds = 1 }: Manner = {}) {
  const { run } = useRequest(send, {
    toast,
    onSuccess: () => Toast.success($t({ defaultMessage: '上传成功' }), seconds),
  });
  return async (): Promise<void> => {
    const usual = $t({ defaultMessage: '上传上一次保存的结果，会覆盖其他用户设置，请确认是否上传?' });
    if (await confirm(question ?? usual, { ok })) await run();
  };
}
