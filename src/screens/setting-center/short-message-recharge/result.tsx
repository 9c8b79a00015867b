import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({
  name: 'setting-center/short-message-recharge/result',
  list: 'setting-center/short-message-recharge/list',
});
