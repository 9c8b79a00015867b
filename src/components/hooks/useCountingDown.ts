import { useEffect, useEffectEvent, useState } from 'react';

interface Options {
  /** Called at the end. */
  done?: () => void;
  /** Called at the start. */
  callback?: () => void;
  /** Seconds; 59 unless given. */
  initialTime?: number;
}

/**
 * Returns the seconds left and the function that starts and stops the countdown. It goes on while the user is in another
 * app, such as to read a check code, where phones stop the timers of this one.
 */
export function useCountingDown({
  done,
  callback,
  initialTime,
}: Options = {}): [left: number, setRunning: (running: boolean) => void] {
  const [left, setLeft] = useState(0);
  const [running, setRunning] = useState(false);

  const start = useEffectEvent(() => {
    callback?.();
    return initialTime || 59;
  });
  const finish = useEffectEvent(() => {
    setRunning(false);
    done?.();
  });

  useEffect(() => {
    if (!running) return;
    let seconds = start();
    const end = Date.now() + seconds * 1000;
    setLeft(seconds);
    const timer = setInterval(() => {
      seconds = Math.max(0, Math.min(seconds - 1, Math.ceil((end - Date.now()) / 1000)));
      setLeft(seconds);
      if (seconds > 0) return;
      clearInterval(timer);
      finish();
    }, 1000);
    return () => {
      clearInterval(timer);
      setLeft(0);
    };
  }, [running]);

  return [left, setRunning];
}
