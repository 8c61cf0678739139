import type { Habits } from './core/habits';
import { Platform, type Domain } from './core/Platform';
import { serve, type AppFiles, type RunningServer } from './core/server';
import { steering } from './core/steering';
import { webFilesIn } from './core/webFiles';
import { addDemonstrationPeople } from './demonstration';
import * as domains from './domains';

/** In the same order wherever this runs. */
const all: Domain[] = Object.entries<Domain>(domains)
  .toSorted(([one], [other]) => (one < other ? -1 : 1))
  .map(([, domain]) => domain);

export interface Sandbox extends RunningServer {
  platform: Platform;
}

interface Options {
  /** This computer's address in its network, for phones in the same one; left out, only this computer reaches it. */
  host?: string;
  /** A free one when left out. */
  port?: number;
  /** The browser build to serve beside the platform. */
  webFolder?: string;
  /** Or where else the app comes from. */
  files?: AppFiles;
  /** Hears what the person at the terminal should see, such as SMS codes. */
  tell?: (line: string) => void;
  /** Those that don't follow `HABITS`. */
  habits?: Partial<Habits>;
}

/** Starts a local platform with fresh demonstration data; everything it knows is gone when it stops. */
export async function startSandbox({
  host = '127.0.0.1',
  port = 0,
  webFolder,
  files = webFolder ? webFilesIn(webFolder) : undefined,
  tell,
  habits,
}: Options = {}): Promise<Sandbox> {
  // The platform writes the time of day in China, wherever this computer stands.
  process.env.TZ = 'Asia/Shanghai';
  const platform = new Platform(tell, habits);
  addDemonstrationPeople(platform.people);
  for (const { demonstration } of all) if (demonstration) platform.once(demonstration);
  steering(platform);
  for (const { endpoints } of all) endpoints(platform);
  const server = await serve(platform, { host, port, files });
  return { platform, ...server };
}
