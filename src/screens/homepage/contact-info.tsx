import { OutsidePage } from '#/components/OutsidePage';
import { Page } from '#/components/Page';
import { CHAT_HOST, CHAT_SYSTEM_NUMBER } from '#/services/buildConfig';
import { $t } from '#/services/intl';
import { defineScreen } from '#/services/screenDefinition';
import { type SessionState, useSession } from '#/services/session/session';

/** The chat, which is told who asks and from where. */
function chatAddress({ userName, userPhone, bookCode, bookName, branchNum, branchName }: SessionState['user']): string {
  const query = {
    sysnum: CHAT_SYSTEM_NUMBER,
    channelid: 5,
    uname: userName,
    tel: userPhone,
    remark: [bookCode, bookName, branchNum, branchName].join('|'),
  };
  const fields = Object.entries(query).map(([name, value]) => `${name}=${encodeURIComponent(value ?? '')}`);
  return `${CHAT_HOST}/chat/h5/v6/index.html?${fields.join('&')}`;
}

function ContactInfo() {
  const url = useSession(({ user }) => chatAddress(user));
  return (
    <Page>
      <OutsidePage url={url} title={$t({ defaultMessage: '在线客服' })} />
    </Page>
  );
}

export const StackScreen = defineScreen({
  name: 'homepage/contact-info',
  component: ContactInfo,
  options: () => ({ title: $t({ defaultMessage: '在线客服' }) }),
});
