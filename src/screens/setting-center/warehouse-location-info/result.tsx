import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({
  name: 'setting-center/warehouse-location-info/result',
  list: 'setting-center/warehouse-location-info/list',
});
