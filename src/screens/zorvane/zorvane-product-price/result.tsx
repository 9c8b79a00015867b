import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({
  name: 'zorvane/zorvane-product-price/result',
  list: 'zorvane/zorvane-product-price/orders',
});
