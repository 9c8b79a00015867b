import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({ name: 'fund/receipts/result', list: 'fund/receipts/orders' });
