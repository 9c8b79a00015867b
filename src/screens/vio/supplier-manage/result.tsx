import { type Outcome, savedPage } from '#/documents/RecordSaved';

export type Params = Outcome;

export const StackScreen = savedPage({ name: 'vio/supplier-manage/result', list: 'vio/supplier-manage/list' });
