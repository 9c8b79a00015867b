import { type Outcome, RecordSaved } from '#/documents/RecordSaved';
import { defineScreen, type ScreenProps } from '#/services/navigation/screenDefinition';

export type Params = Outcome;

const LocationSaved = (screen: ScreenProps<Params>) => (
  <RecordSaved {...screen} list="setting-center/warehouse-location-info/list" />
);

export const StackScreen = defineScreen<Params>({
  name: 'setting-center/warehouse-location-info/result',
  component: LocationSaved,
  options: { title: '', headerBackVisible: false, gestureEnabled: false },
});
