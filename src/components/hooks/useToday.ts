import dayjs from 'dayjs';
import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

const A_MINUTE = 60_000;

/** Looks at the clock again and again, and when the app comes to the front: phones stop its timers before that. */
function followClock(look: () => void): () => void {
  const timer = setInterval(() => AppState.currentState === 'active' && look(), A_MINUTE);
  const subscription = AppState.addEventListener('change', look);
  return () => {
    clearInterval(timer);
    subscription.remove();
  };
}

/**
 * Returns today, "YYYY-MM-DD", and draws the component again on the next day, as phones and tills are left open
 * overnight.
 */
export const useToday = (): string => useSyncExternalStore(followClock, () => dayjs().format('YYYY-MM-DD'));

/** Calls the function when a new day has begun, with the number of days that have passed. */
export function useNewDay(act: (passed: number) => void): void {
  const today = useToday();
  const known = useRef(today);
  const begin = useEffectEvent(act);
  useEffect(() => {
    const passed = dayjs(today).diff(known.current, 'day');
    known.current = today;
    if (passed) begin(passed);
  }, [today]);
}

/** Returns the latest day or month until the user chooses another one, which then stays. */
export function useDayFollowed(latest: string): [shown: string, choose: (chosen: string) => void] {
  const [chosen, choose] = useState<string>();
  return [chosen ?? latest, (next) => choose(next === latest ? undefined : next)];
}
