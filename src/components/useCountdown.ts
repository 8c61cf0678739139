import { useEffect, useState } from 'react';

/** Seconds that run down to 0 once started; they stop with the screen. */
export function useCountdown(): { seconds: number; start: (seconds?: number) => void } {
  const [seconds, setSeconds] = useState(0);
  const running = seconds > 0;

  useEffect(() => {
    if (!running) return undefined;
    const timer = setInterval(() => setSeconds((left) => left - 1), 1000);
    return () => clearInterval(timer);
  }, [running]);

  return { seconds, start: (from = 60) => setSeconds(from) };
}
