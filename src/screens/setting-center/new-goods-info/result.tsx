import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({ name: 'setting-center/new-goods-info/result', list: 'vio/goods-info/goods' });
