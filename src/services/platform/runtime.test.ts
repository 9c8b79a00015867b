import { getAccessTokenExpires, removeEmoji, Subject, uuid } from '#/services/platform/runtime';

describe('Subject', () => {
  it('tells its subscribers in order, also after its completion', () => {
    const changes = Subject<number>();
    const heard: string[] = [];
    const first = changes.subscribe({ next: (value) => heard.push(`a${value}`), complete: () => heard.push('end') });
    changes.subscribe({ next: (value) => heard.push(`b${value}`) });
    changes.next(1);
    changes.complete();
    changes.next(2);
    first.unsubscribe();
    first.unsubscribe();
    changes.next(3);
    expect(heard).toEqual(['a1', 'b1', 'end', 'a2', 'b2', 'b3']);
  });

  it('ends one of two equal subscriptions, and skips nobody when one ends on the way', () => {
    const changes = Subject();
    const observer = { next: jest.fn() };
    const once = changes.subscribe({ next: () => once.unsubscribe() });
    const twice = changes.subscribe(observer);
    changes.subscribe(observer);
    changes.next();
    expect(observer.next).toHaveBeenCalledTimes(2);
    twice.unsubscribe();
    twice.unsubscribe();
    changes.next();
    expect(observer.next).toHaveBeenCalledTimes(3);
  });
});

test.each([
  ['鲜奶，5升（特价）!', '鲜奶，5升（特价）!'],
  ['©鲜❤奶😀㊗', '鲜奶'],
  // The white star lies just between two ranges.
  ['a☆b★🀀🛒c', 'a☆bc'],
])('removes pictographs from %s', (text, expected) => {
  expect(removeEmoji(text)).toBe(expected);
});

test.each([
  // The claims hold a name in UTF-8 and need the characters that addresses allow.
  [`h.${Buffer.from('{"name":"李雷~~??>>","exp":1700000000}').toString('base64url')}.s`, 1_700_000_000_000],
  [`h.${btoa('{}')}.s`, 0],
  ['opaque', 0],
  ['', 0],
])('reads when %s ends', (token, expected) => {
  expect(getAccessTokenExpires(token)).toBe(expected);
});

it('never gives the same name twice', () => {
  expect(new Set(Array.from({ length: 100 }, uuid)).size).toBe(100);
});
