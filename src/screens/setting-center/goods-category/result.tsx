import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({
  name: 'setting-center/goods-category/result',
  list: 'setting-center/goods-category/list',
});
