import { useEffect } from 'react';

import { keepList, keptUnder, takeOverList } from '../keptList';
import { useAuth } from '../session/AuthContext';

interface HeldText {
  /** Of its line in the talk. */
  key: string;
  text: string;
  /** Seconds. */
  at: number;
}

/** What nobody took up within a day is asked anew, if it still matters. */
const HELD_S = 24 * 60 * 60;

const keyOf = (user: string) => `@cs_held:${user}`;

/** What somebody wrote to the service before anybody took their case. The phone keeps it until it has left. */
export class HeldTexts {
  private texts: HeldText[] = [];

  constructor(private readonly user: () => string) {}

  get isEmpty(): boolean {
    return this.texts.length === 0;
  }

  /** Those of an earlier run. */
  async recall(): Promise<HeldText[]> {
    const kept = await takeOverList<HeldText>(keyOf(this.user()));
    return kept.filter(({ at }) => Date.now() / 1000 - at < HELD_S);
  }

  add(text: HeldText): void {
    this.texts.push(text);
    this.keep();
  }

  /** They go out now. From here on the conversation keeps what could not leave. */
  handOver(send: (text: HeldText) => void): void {
    if (this.isEmpty) return;
    this.texts.splice(0).forEach(send);
    this.keep();
  }

  forget(): void {
    this.texts = [];
    this.keep();
  }

  private keep(): void {
    void keepList(keyOf(this.user()), this.texts);
  }
}

/** They still have to arrive when the app was closed meanwhile. */
export function useHeldTexts(): void {
  const { isLoggedIn, personKey } = useAuth();
  useEffect(() => {
    if (isLoggedIn && personKey) void deliver(personKey);
  }, [isLoggedIn, personKey]);
}

async function deliver(user: string): Promise<void> {
  if ((await keptUnder(keyOf(user))).length === 0) return;
  const { talkOf } = await import('./useServiceTalk');
  talkOf(user).goOn();
}
