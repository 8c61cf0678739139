import { log } from '../platform/log';

/** What must stand before the first screen, in this order. Nothing here keeps the app from opening. */
export async function startServices(): Promise<void> {
  log.info('[App] 启动服务');
}
