import { useEffect, useState } from 'react';

/**
 * Counts seconds down to 0. Uses the clock instead of counting ticks, because timers stop while the user reads the SMS
 * in another app.
 */
export function useCountdown(): { seconds: number; start: (seconds?: number) => void } {
  const [end, setEnd] = useState(0);
  const [seconds, setSeconds] = useState(0);
  const running = seconds > 0;

  useEffect(() => {
    if (!running) return undefined;
    const timer = setInterval(() => setSeconds(Math.max(0, Math.round((end - Date.now()) / 1000))), 1000);
    return () => clearInterval(timer);
  }, [running, end]);

  const start = (from = 60) => {
    setEnd(Date.now() + from * 1000);
    setSeconds(from);
  };
  return { seconds, start };
}
