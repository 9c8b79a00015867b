import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({
  name: 'setting-center/branch-management/result',
  list: 'setting-center/branch-management/list',
});
