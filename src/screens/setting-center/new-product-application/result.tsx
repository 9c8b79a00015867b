import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({
  name: 'setting-center/new-product-application/result',
  list: 'setting-center/new-product-application/list',
});
