/** A request that was cut off may still be at work, and what it changes may show a moment later. */
const PAUSES_MS = [0, 1000, 3000];

/** Looks after each of these pauses, until it sees the end of it. Yields what it has seen last. */
export async function pollUntil<Seen>(
  look: () => Promise<Seen>,
  isEnd: (seen: Seen) => boolean,
  pauses = PAUSES_MS,
): Promise<Seen> {
  const [pause = 0, ...later] = pauses;
  if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
  const seen = await look();
  return later.length === 0 || isEnd(seen) ? seen : pollUntil(look, isEnd, later);
}
