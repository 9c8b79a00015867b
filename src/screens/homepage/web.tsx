import { OutsidePage } from '#/components/OutsidePage';
import { Page } from '#/components/Page';
import { defineScreen, type ScreenProps } from '#/services/screenDefinition';

interface Params {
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
