import { useRequest } from '#/components/hooks/useRequest';
import { confirm } from '#/components/overlay/ask';
import { Toast } from '#/components/overlay/Toast';
import { $t } from '#/services/text/intl';

interface Options {
  question?: string;
  /** The label of the confirming button. Default: "确定". */
  ok?: string;
  /** The text of the loading cover. Default: "请稍等". */
  toast?: string;
  /** How long the success is shown, in seconds. */
  seconds?: number;
}

/** Publishes the settings saved by head office to all users, after a question: their own settings are overwritten. */
export function usePublish(send: () => Promise<unknown>, { question, ok, toast, seconds = 1 }: Options = {}) {
  const { run } = useRequest(send, {
    toast,
    onSuccess: () => Toast.success($t({ defaultMessage: '上传成功' }), seconds),
  });
  return async (): Promise<void> => {
    const usualQuestion = $t({ defaultMessage: '上传上一次保存的结果，会覆盖其他用户设置，请确认是否上传?' });
    if (await confirm(question ?? usualQuestion, { ok })) await run();
  };
}
