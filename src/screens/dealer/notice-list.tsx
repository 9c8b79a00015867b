import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';
import { findClientNotices } from '#/trade/dealer/dealerService';
import { NoticeList } from '#/trade/messages/NoticeList';

const Notices = ({ navigation }: ScreenProps) => <NoticeList navigation={navigation} find={findClientNotices} />;

export const StackScreen = defineScreen({
  name: 'dealer/notice-list',
  component: Notices,
  options: { title: $t({ defaultMessage: '公告' }) },
});
