import { addControlPage } from './core/controlPage';
import { startHttpServer, type AppFiles, type RunningServer } from './core/httpServer';
import { LocalServer, type Domain } from './core/LocalServer';
import type { ServerBehaviour } from './core/serverBehaviour';
import { getWebBuild } from './core/webBuild';
import { addDemoUsers } from './demoUsers';
import * as domains from './domains';

/** Sorted by name: depending on the tool that runs this code, the exports arrive in a different order. */
const domainList: Domain[] = Object.entries<Domain>(domains)
  .toSorted(([one], [other]) => (one < other ? -1 : 1))
  .map(([, domain]) => domain);

export interface Sandbox extends RunningServer {
  server: LocalServer;
}

interface Options {
  /**
   * This computer's network address, so that phones in the same network can connect. By default, only this computer
   * can.
   */
  host?: string;
  /** By default, any free port. */
  port?: number;
  /** The folder with the app's browser build. */
  webFolder?: string;
  /** Serves the app from another source, such as the development server. */
  files?: AppFiles;
  /** Receives lines for the developer, such as SMS codes. */
  print?: (line: string) => void;
  /** Overrides the behaviour that the environment variable `HABITS` chooses. */
  behaviour?: Partial<ServerBehaviour>;
}

/** Starts a local server with new demo data. All changes are lost when it stops. */
export async function startSandbox({
  host = '127.0.0.1',
  port = 0,
  webFolder,
  files = webFolder ? getWebBuild(webFolder) : undefined,
  print,
  behaviour,
}: Options = {}): Promise<Sandbox> {
  // The server sends local times of China, whatever the time zone of this computer.
  process.env.TZ = 'Asia/Shanghai';
  const server = new LocalServer(print, behaviour);
  addDemoUsers(server.users);
  for (const { addDemoData } of domainList) if (addDemoData) server.addDemoDataOnce(addDemoData);
  addControlPage(server);
  for (const { addEndpoints } of domainList) addEndpoints(server);
  const httpServer = await startHttpServer(server, { host, port, files });
  return { server, ...httpServer };
}
