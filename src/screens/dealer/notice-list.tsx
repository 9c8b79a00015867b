import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { NoticeList } from '#/trade/message/NoticeList';
import { findClientNotices } from '#/trade/wholesale/portal/dealerService';

const Notices = ({ navigation }: ScreenProps) => <NoticeList navigation={navigation} find={findClientNotices} />;

export const StackScreen = defineScreen({
  name: 'dealer/notice-list',
  component: Notices,
  options: { title: $t({ defaultMessage: '公告' }) },
});
