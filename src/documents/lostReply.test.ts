import { errorOfChange, type Facts, type Move, nextMove, UNDER_WAY } from '#/documents/lostReply';
import { noNetwork, RequestError } from '#/services/http/reply';

const lost = { last: 'sent', isChecked: true } as const;
const saved = { last: 'saved', isSame: true } as const;
const SECOND = 1000;

test.each<[string, Facts, Move]>([
  ['nothing was tried yet', {}, 'check'],
  ['the checks have let it pass', { isChecked: true }, 'send'],
  ['the last try was refused', { last: 'refused', isSame: true, isChecked: true }, 'send'],

  ['a lost try is seen', { ...lost, isSeen: true }, 'take'],
  ['it isn’t seen yet', { ...lost, isSeen: false, age: 3 * SECOND }, 'wait'],
  ['it should have been seen by now', { ...lost, isSeen: false, age: 20 * SECOND }, 'ask'],
  ['it can’t be under way any more', { ...lost, isSeen: false, age: UNDER_WAY }, 'send'],
  ['the user has agreed to another try', { ...lost, isSeen: false, isAgreed: true, age: 20 * SECOND }, 'send'],
  ['it is seen after the user has agreed', { ...lost, isSeen: true, isAgreed: true, age: 20 * SECOND }, 'take'],
  ['the clock was set back', { ...lost, isSeen: false, age: -SECOND }, 'ask'],
  ['an older version has noted no time', { ...lost, isSeen: false, age: Number.NaN }, 'ask'],
  ['nothing tells, however old it is', { ...lost, age: 2 * UNDER_WAY }, 'ask'],
  ['the question comes before the checks', { last: 'sent' }, 'ask'],

  ['a request id makes it one', { ...lost, hasId: true, isSame: true }, 'send'],
  ['the contents have changed since', { ...lost, hasId: true }, 'recall'],
  ['it was an audit, and this is none', { ...lost, hasId: true, isSame: true, wasAudit: true, audit: false }, 'recall'],
  ['it is an audit, and that was none', { ...lost, hasId: true, isSame: true, wasAudit: false, audit: true }, 'recall'],
  ['a number makes it one', { ...lost, hasNumber: true, isSame: true }, 'send'],
  ['what has changed since would be overtaken', { ...lost, hasNumber: true, isSeen: false, age: 3 * SECOND }, 'wait'],
  ['it can’t be overtaken any more', { ...lost, hasNumber: true, age: UNDER_WAY }, 'send'],
  ['a save under a number is seen', { ...lost, hasNumber: true, isSame: true, isSeen: true }, 'take'],

  ['only pictures are missing', saved, 'finish'],
  ['it is audited, and only to be saved', { ...saved, wasAudit: true, audit: false }, 'finish'],
  ['a saved one is to be audited', { ...saved, audit: true }, 'check'],
  ['a saved one is to be audited, and may', { ...saved, audit: true, isChecked: true }, 'send'],
  ['it can’t be audited by a second save', { ...saved, audit: true, isFinal: true }, 'finish'],
  ['a saved one has changed', { last: 'saved', isChecked: true }, 'send'],
  ['a final one has changed', { last: 'saved', isFinal: true }, 'drop'],
  ['an audited one has changed', { last: 'saved', wasAudit: true }, 'drop'],
])('%s', (_, facts, move) => {
  expect(nextMove(facts)).toBe(move);
});

test.each([
  [noNetwork(), undefined, '网络连接异常，请检查网络。操作可能已提交，再按一次可确认结果'],
  ['请稍后再试', 504, '服务端未及时回复。操作可能已提交，再按一次可确认结果'],
  ['用户凭证已失效，请重新登录', 401, '用户凭证已失效，请重新登录'],
])('a change that fails with %s (%s)', (words, status, told) => {
  const reply = status && { status, headers: {}, data: {} };
  expect(errorOfChange(new RequestError(words, reply || undefined))).toHaveProperty('message', told);
});
