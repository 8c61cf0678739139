const titles = new Map<string, string>();

/** The app names its screens here, as it starts. */
export function nameScreens(named: Record<string, string>): void {
  for (const [route, title] of Object.entries(named)) titles.set(route, title);
}

/** What a screen is called: for pictures that lead there without a word. */
export const titleOf = (route: string): string | undefined => titles.get(route);
