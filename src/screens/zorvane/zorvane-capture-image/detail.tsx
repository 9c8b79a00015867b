import { useRef, useState } from 'react';
import { ConfirmFooter } from '#/components/button/ConfirmFooter';
import { NoData } from '#/components/page/NoData';
import { Page } from '#/components/page/Page';
import { ScriptedPage, type ScriptedPageHandle } from '#/components/web/ScriptedPage';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { webAddress } from '#/services/platform/webAddress';
import { dispatch } from '#/services/session/session';
import { $t } from '#/services/text/intl';
import { answerIn, IMAGES_SCRIPT, TITLE_SCRIPT } from '#/trade/mall/capture/capturedPage';
import { zorvaneCaptureImageSlice } from '#/trade/mall/mallDrafts';

export interface Params {
  /** The address of the page. */
  html: string;
  /** The title of the page, once it is known. */
  title?: string;
}

/** Shows a page, and reads the addresses of its images when the user presses the button. */
function CapturedPage({ navigation, route }: ScreenProps<Params>) {
  const { html } = route.params;
  const page = useRef<ScriptedPageHandle>(null);
  /** Pages can send lists at any time, so only one is accepted for each press. */
  const isAsked = useRef(false);
  const [title, setTitle] = useState(html);
  const address = webAddress(html);
  if (!address) return <NoData text={$t({ defaultMessage: '页面地址不正确，无法打开' })} />;

  const hear = (text: string) => {
    const answer = answerIn(text);
    if (!answer) return;
    if ('title' in answer) {
      setTitle(answer.title);
      navigation.setParams({ title: answer.title });
      dispatch(zorvaneCaptureImageSlice.actions.setItem({ html, title: answer.title }));
    } else if (isAsked.current) {
      isAsked.current = false;
      navigation.navigate('zorvane/zorvane-capture-image/image', { images: answer.images, title });
    }
  };
  const ask = () => {
    isAsked.current = true;
    page.current?.run(IMAGES_SCRIPT);
  };
  return (
    <Page>
      <ScriptedPage ref={page} address={address} onLoad={TITLE_SCRIPT} onMessage={hear} />
      <ConfirmFooter onPress={ask}>{$t({ defaultMessage: '抓取图片' })}</ConfirmFooter>
    </Page>
  );
}

export const StackScreen = defineScreen<Params>({
  name: 'zorvane/zorvane-capture-image/detail',
  component: CapturedPage,
  options: ({ route }) => ({ title: route.params?.title || $t({ defaultMessage: '批量抓图' }) }),
});
