import { Subject } from '#/services/platform/followers';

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
