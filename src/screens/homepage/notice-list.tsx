import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { NoticeList } from '#/trade/message/NoticeList';
import { findNotices } from '#/trade/message/notices';

const Notices = ({ navigation }: ScreenProps) => <NoticeList navigation={navigation} find={findNotices} />;

export const StackScreen = defineScreen({
  name: 'homepage/notice-list',
  component: Notices,
  options: { title: $t({ defaultMessage: '公告' }) },
});
