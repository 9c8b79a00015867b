import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({ name: 'wms/return-basket/result', list: 'wms/return-basket/orders' });
