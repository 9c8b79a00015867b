import { useEffect, useEffectEvent, useState } from 'react';

interface Options {
  /** Called at the end. */
  done?: () => void;
  /** Called at the start. */
  callback?: () => void;
  /** Seconds; 59 unless given. */
  initialTime?: number;
}

/** Returns the seconds left and the function that starts and stops the countdown. */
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
    setLeft(seconds);
    const timer = setInterval(() => {
      seconds -= 1;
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
