import { HeaderOperators } from '#/components/header/HeaderOperators';
import { usePublish } from '#/components/hooks/usePublish';
import type { GoodsListKey } from '#/services/goods/goodsFields';
import { layoutKey, readLayout } from '#/services/goods/goodsLayouts';
import { HEAD_OFFICE } from '#/services/platform/appConstants';
import { getSession, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { publishResource } from '#/services/user/resources';

/** Publishes the layout of a list for all users: the last confirmed one, not the one on the screen. */
export function UploadGoodsLayout({ type }: { type: GoodsListKey }) {
  const isHeadOffice = useSession(({ user }) => user.branchNum === HEAD_OFFICE);
  const publish = usePublish(() =>
    publishResource(layoutKey(type), [...readLayout(getSession().preferences.goodsLayout[type])]),
  );
  return isHeadOffice && <HeaderOperators actions={[{ title: $t({ defaultMessage: '上传' }), onPress: publish }]} />;
}
