interface Observer<Value> {
  next: (value: Value) => void;
  complete?: () => void;
}

/** Creates a channel on which screens report changes to each other. */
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
      // The same observer may subscribe twice; each subscription only ends itself.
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

/** Creates a list of functions that are called at each change. */
export function createFollowers() {
  const changes = Subject();
  return {
    /** Adds a function. Returns the function that removes it. */
    follow: (follower: () => void): (() => void) => changes.subscribe({ next: follower }).unsubscribe,
    tell: (): void => changes.next(),
  };
}
