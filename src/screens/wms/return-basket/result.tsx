import { Page } from '#/components/page/Page';
import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

/** What has become of a basket return, wherever it was entered. */
function ReturnResult(screen: ScreenProps<Params>) {
  // A link may lead here without anything to show.
  if (!screen.route.params?.title) return <Page />;
  return <RecordSaved {...screen} list="wms/return-basket/orders" />;
}

export const StackScreen = defineScreen<Params>({
  name: 'wms/return-basket/result',
  component: ReturnResult,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
