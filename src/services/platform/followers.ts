interface Observer<Value> {
  next: (value: Value) => void;
  complete?: () => void;
}

/** A channel on which one screen tells others that something has changed. */
export function Subject<Value = void>() {
  let observers: Observer<Value>[] = [];
  return {
    next(value: Value) {
      for (const observer of observers) observer.next(value);
    },
    complete() {
      for (const observer of observers) observer.complete?.();
    },
    subscribe(observer: Observer<Value>) {
      // The same observer may subscribe twice; each subscription ends only itself.
      const own = { next: (value: Value) => observer.next(value), complete: () => observer.complete?.() };
      observers = [...observers, own];
      return {
        unsubscribe: () => {
          observers = observers.filter((other) => other !== own);
        },
      };
    },
  };
}

/** Those who want to know when something has changed. */
export function createFollowers() {
  const changes = Subject();
  return {
    /** Calls at each change, until the returned function is called. */
    follow: (follower: () => void): (() => void) => changes.subscribe({ next: follower }).unsubscribe,
    tell: (): void => changes.next(),
  };
}
