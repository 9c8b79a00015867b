import { Page } from '#/components/page/Page';
import { OutsidePage } from '#/components/web/OutsidePage';
import { defineScreen } from '#/services/navigation/screenDefinition';
import { CHAT_HOST, CHAT_SYSTEM_NUMBER } from '#/services/platform/buildConfig';
import { type SessionState, useSession } from '#/services/session/session';
import { $t } from '#/services/text/intl';

/** Returns the address of the support chat, with the data of the user. */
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
  options: { title: $t({ defaultMessage: '在线客服' }) },
});
