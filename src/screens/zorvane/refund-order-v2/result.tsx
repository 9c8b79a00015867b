import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({
  name: 'zorvane/refund-order-v2/result',
  list: 'zorvane/refund-order-v2/orders',
});
