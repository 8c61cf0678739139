import { useEffect, useEffectEvent, useRef } from 'react';

import { onBackground } from '../platform/device/foreground';
import { appEvents, type SentForm } from '../services/appEvents';
import { unfinishedForms } from '../services/forms/unfinishedForms';
import { useAuth } from '../services/session/AuthContext';
import { useLeft } from './useLeft';

interface Options<Changes> {
  /** What is filled in and would get lost; nothing when that is stored elsewhere. */
  changes?: Changes;
  /** Told what its person had filled in when the form went last, unasked. */
  refill: (changes: Changes) => void;
  /** Told when the platform has what is filled in, though this form hasn't sent it. */
  onSent: () => void;
}

/**
 * Has a form survive whatever takes it away without a question: the end of the app or of the session, a reload, or its
 * person, who may leave while it is sent. It comes back under the same `name`, and for nobody else.
 */
export function useUnfinished<Changes extends object>(name: string, { changes, refill, onSent }: Options<Changes>) {
  const { personKey } = useAuth();
  const place = personKey && JSON.stringify([personKey, name]);
  /** Of whoever was signed in last: the form goes with the session, or after it. */
  const latest = useRef<{ place: string; text?: string }>(undefined);
  /** What was sent or given up: nothing of it comes back. */
  const done = useRef<string>(undefined);
  const text = changes && JSON.stringify(changes);
  useEffect(() => {
    if (place) latest.current = { place, text };
    // The same words may be written again.
    if (text !== done.current) done.current = undefined;
  }, [place, text]);

  /** Where it was last kept: whoever comes back to the app may take the words back by hand. */
  const keptAt = useRef<string>(undefined);
  const keep = () => {
    const { place, text } = latest.current ?? {};
    if (place && text && text !== done.current) {
      keptAt.current = place;
      void unfinishedForms.keep(place, text);
    } else if (keptAt.current) {
      void unfinishedForms.take(keptAt.current);
      keptAt.current = undefined;
    }
  };
  const fill = useEffectEvent(refill);
  const taken = useRef<string>(undefined);
  const left = useLeft();
  useEffect(() => {
    // Whoever only signs in again has written more since.
    if (!place || taken.current === place) return;
    taken.current = place;
    void unfinishedForms.take(place).then((found) => {
      if (found && left.current) void unfinishedForms.keep(place, found);
      else if (found) fill(JSON.parse(found) as Changes);
    });
  }, [place, left]);
  const keepLatest = useEffectEvent(keep);
  useEffect(() => onBackground(() => keepLatest()), []);
  useEffect(() => () => keepLatest(), []);

  /** Whoever left while it was sent may have opened the form again, and finds there what has arrived since. */
  const hear = useEffectEvent(({ place, text }: SentForm) => {
    const isOther = text !== done.current;
    if (isOther && place === latest.current?.place && text === latest.current.text) onSent();
  });
  useEffect(() => appEvents.listen('formSent', (form) => hear(form)), []);

  /** What was given up, or sent, doesn't come back. */
  return ({ isSent = false } = {}) => {
    const { place, text } = latest.current ?? {};
    done.current = text;
    if (!place) return;
    void unfinishedForms.take(place);
    if (isSent && text) appEvents.emit('formSent', { place, text });
  };
}
