const titles = new Map<string, string>();

/** Call this once when the app starts. */
export function registerScreenTitles(titlesByRoute: Record<string, string>): void {
  for (const [route, title] of Object.entries(titlesByRoute)) titles.set(route, title);
}

/** Returns the title of a screen, such as for the accessibility label of an image that opens it. */
export const getScreenTitle = (route: string): string | undefined => titles.get(route);
