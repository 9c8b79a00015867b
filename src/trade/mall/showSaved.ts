import { showResult } from '#/documents/resultPage';
import type { RouteName } from '#/services/navigation/routes';
import { $t } from '#/services/text/intl';

/** What was edited is saved. The page takes the place of its editor, and leads back to the list. */
export const showSaved = (route: RouteName, params?: object): void =>
  showResult({
    title: $t({ defaultMessage: '操作成功' }),
    again: { text: $t({ defaultMessage: '继续操作' }), route, params },
    replaces: true,
  });
