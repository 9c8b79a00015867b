import { Page } from '#/components/page/Page';
import { OutsidePage } from '#/components/web/OutsidePage';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';
import { $t } from '#/services/text/intl';

export interface Params {
  /** Contains a token, so it is neither logged nor stored. */
  url: string;
}

const VideoPlayer = ({ route }: ScreenProps<Params>) => (
  <Page>
    <OutsidePage url={route.params.url} title={$t({ defaultMessage: '视频详情' })} />
  </Page>
);

export const StackScreen = defineScreen<Params>({
  name: 'report/abnormal-report/video-player',
  component: VideoPlayer,
  options: { title: $t({ defaultMessage: '视频详情' }) },
});
