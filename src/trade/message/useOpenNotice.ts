import { useRequest } from '#/components/hooks/useRequest';
import type { ScreenNavigation } from '#/services/navigation/screenDefinition';
import type { CenterNotice } from '#/trade/message/messages';
import { readNotice } from '#/trade/message/notices';

export function useOpenNotice(navigation: ScreenNavigation): (notice: CenterNotice) => void {
  const { run } = useRequest(({ noticeId }: CenterNotice) => readNotice(noticeId), {
    onSuccess(notice) {
      // The user may have left the screen meanwhile.
      if (navigation.isFocused()) navigation.navigate('homepage/notice', { notice });
    },
  });
  return (notice) => void run(notice);
}
