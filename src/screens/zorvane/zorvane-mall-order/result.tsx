import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({
  name: 'zorvane/zorvane-mall-order/result',
  list: 'zorvane/zorvane-mall-order/orders',
});
