import { Page } from '#/components/page/Page';
import { OutsidePage } from '#/components/web/OutsidePage';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export interface Params {
  url: string;
  title: string;
}

const Web = ({ route: { params } }: ScreenProps<Params>) => (
  <Page>
    <OutsidePage url={params?.url} title={params?.title} />
  </Page>
);

export const StackScreen = defineScreen<Params>({
  name: 'homepage/web',
  component: Web,
  options: ({ route }) => ({ title: route.params?.title ?? '' }),
});
